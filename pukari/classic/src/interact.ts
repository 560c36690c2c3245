/** What the action key does with the nearest thing. */
import type { Thing } from './rules/nearby.ts'
import { mark } from './save/record.ts'
import { inspectStarterBall, professorIntroduction } from './screens/opening.ts'
import {
  approachTrainer,
  arenaGate,
  caveLeave,
  enterBuilding,
  enterCave,
  routeInfo,
  takeCrystal,
  villageVisit,
} from './screens/places.ts'
import { regionAction, regionalTalk, shadowGuildEvent } from './screens/regions.ts'
import { persist, toast } from './shell.ts'
import { game } from './state.ts'

export function interact(): void {
  if (game.state !== 'world') return
  const { near, save } = game
  const hasTeam = save.team.length > 0
  if (!near) toast('Erkunde die Lichtung und das hohe Gras.')
  else if (near.t === 'exit') caveLeave()
  else if (near.t === 'crystal') takeCrystal(near.crystal)
  else if (near.t === 'professor') professorIntroduction()
  else if (near.t === 'starter') inspectStarterBall(near.species)
  else if (near.t !== 'guild') {
    if (hasTeam) visit(near)
    else toast('Sprich erst mit Professor Ulme und wähle ein Starter-Pukari.')
  } else if (hasTeam) shadowGuildEvent(near.site)
  else toast('Wähle zuerst dein Starter-Pukari.')
}

type Place = Exclude<Thing, { t: 'exit' | 'crystal' | 'professor' | 'starter' | 'guild' }>

function visit(place: Place): void {
  mark(game.save, 'visited', nameOf(place))
  persist()
  switch (place.t) {
    case 'cave':
      enterCave(place.cave)
      break
    case 'resident':
      regionalTalk(place.resident)
      break
    case 'marker':
      regionAction(place.marker)
      break
    case 'signpost':
      routeInfo(place.route)
      break
    case 'trainer':
      approachTrainer(place.trainer)
      break
    case 'village':
      villageVisit(place.village)
      break
    case 'building':
      enterBuilding(place.building)
      break
    case 'arena':
      arenaGate(place.region)
  }
}

/** As saves name the places that were visited. */
function nameOf(place: Place): string {
  switch (place.t) {
    case 'cave':
      return place.cave.name
    case 'resident':
      return place.resident.label
    case 'marker':
      return place.marker.label
    case 'signpost':
      return `Wegweiser ${place.route}`
    case 'trainer':
      return place.trainer.name
    case 'village':
      return place.village.name
    case 'building':
      return place.building.label
    case 'arena':
      return place.region.leader
  }
}
