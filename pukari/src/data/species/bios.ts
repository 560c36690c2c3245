/** What the dex tells of every species but the regional forms, whose texts are put together. */
export const BIOS = {
  blitzi: 'Reibt sich an Wollpullovern, bis es knistert, und gibt dann allen die Hand.',
  blitzor:
    'Seine Mähne steht immer, auch nach dem Baden. Wer nachts ein Gewitter ohne Wolken sieht, hat zwei Zuckorans beim Streiten erwischt.',
  fellino:
    'Trägt alles nach Hause, was glänzt, rollt oder quietscht. Unter seinem Schlafplatz liegt vermutlich auch deine zweite Socke.',
  glutzahn:
    'Kaut auf allem herum und wundert sich, dass hinterher alles angekokelt ist. Die Flamme auf seiner Stirn brennt höher, wenn du lachst.',
  glutdrach:
    'Die jungen Flügel tragen es ein paar Meter, der Stolz deutlich weiter. Nach jeder Bruchlandung schaut es zuerst, ob jemand zugesehen hat.',
  samenling:
    'Bei Gefahr stellt es sich zwischen Blumentöpfe und hält die Luft an. Mancher Gärtner gießt seit Jahren eins, ohne es zu wissen.',
  bluetling:
    'Die Blüte auf seinem Kopf öffnet sich jeden Morgen ein Stück weiter als am Tag davor. Es zählt mit.',
  plaetscher:
    'Kann an keiner Pfütze vorbei, ohne nachzusehen, wie tief sie ist. Ergebnis bisher: zwei Pfoten.',
  panzerlon:
    'Auf dem Panzer wächst ein kleiner Korallengarten, Eintritt verboten. Möwen haben das inzwischen verstanden.',
  flatterling: 'Erschrickt vor dem eigenen Flügelschlag und fliegt deshalb gleich noch ein Stück weiter.',
  felsling:
    'Liegt jahrelang am Wegrand und hält das für einen Mittagsschlaf. Wanderer rasten gern auf ihm, denn es ist angenehm warm.',
  geisterchen: 'Versteckt sich hinter Vorhängen und vergisst jedes Mal, dass es leuchtet.',
  quappi:
    'Allein zittert es vor jedem Seerosenblatt. Im Schwarm aber singen hundert Kaulchen, so leise, dass man es für Regen hält.',
  kaeferli:
    'Wenn es gewittert, zieht es unter ein größeres Blatt um und nimmt seine Möbel mit: zwei Kiesel und eine Feder.',
  knister:
    'Kitzelt Laternen mit den Fühlern, bis sie flackern. Im Dorf gibt man dann der alten Leitung die Schuld.',
  funkli:
    'Hält sich für den Erfinder der Wärme. Frierst du, setzt es sich neben dich und tut, als sei das Zufall.',
  schlummi:
    'Schläft zwanzig Stunden am Tag und gähnt in den übrigen vier. Seine Träume riechen nach Apfelkuchen.',

  auraflamme:
    'Den ersten Morgen soll Auraflamme auf den Flügeln hergetragen haben. Eine Feder ließ es zurück, damit das Licht jeden Tag den Weg wiederfindet.',
  tiefenlied:
    'Wenn Tiefenlied singt, schweigen die Wellen, um nichts zu verpassen. Verirrte Fischer wachten nach diesem Lied im eigenen Hafen auf.',
  sturmkron:
    'Zwei Gewitter stritten einst, wem der Himmel gehört. Da setzte Sturmkron sich die Krone auf, und seither grüßen sie beide.',
  mondhueter:
    'In jeder Nacht, in der irgendwo jemand wach liegt, steht der Mondhüter vor der Tür und passt auf. Zu sehen ist er erst im Traum.',

  schnurrik:
    'Späht für die Schattengilde und lässt sich in Fisch bezahlen. Nur einen Menschen beklaut Schnurrik nie: den, der ihm abends die Ohren krault.',

  magmadrach:
    'In seinem Bauch rumort ein kleiner Vulkan, besonders vor dem Frühstück. Schnee kennt es nur aus Erzählungen, denn bis es ankommt, ist er weg.',
  gezeitenlon: 'Zweimal am Tag atmet es tief ein, und die Küste wird ein Stück breiter.',
  florakron: 'Wo ein Florakron entlanggeht, blüht ein Streifen auf. An den breiten Stellen hat es getrödelt.',
  donnarion: 'Es läuft dem Donner davon, dreht sich um und wartet auf ihn.',
  fellisto:
    'Am Geruch eines Schuhs erkennt es, wo sein Besitzer letzte Woche war. Es verrät nichts, solange es den Schuh behalten darf.',
  fellmajor:
    'Führt sein Rudel mit strengem Blick. Vor schweren Entscheidungen zieht es sich zurück und jagt den eigenen Schwanz.',
  segelfalk:
    'Kreist stundenlang über demselben Dorf, weil ihm die Dächer von oben so gut gefallen. Es weiß, wo jeder verlorene Ball liegt.',
  sturmfalk: 'Startet nur gegen den Wind. Rückenwind hält es für Betrug.',
  felsbrock:
    'Einmal im Jahr dreht es sich um, damit auch der Rücken Sonne bekommt. Die Bergdörfer feiern das mit Kuchen.',
  bergkoloss:
    'Auf alten Karten fehlt mancher Gipfel, auf neuen steht er drei Täler weiter. Ein Felsfürst geht eben auch spazieren.',
  gruselgeist:
    'Heult am liebsten in leere Brunnen, wegen des Nachhalls. Klatscht jemand, verbeugt es sich und verdirbt den ganzen Schrecken.',
  phantomfuerst:
    'Das Schloss, über das es herrscht, ist vor dreihundert Jahren abgebrannt. Besucher müssen trotzdem die Schuhe ausziehen.',
  quappor:
    'Springt aus dem Wasser, um zu sehen, wer am Ufer steht, und spritzt ihn dann nass. Auf die Reihenfolge legt es Wert.',
  strudelquapp:
    'Dreht sich im Schlaf und zieht dabei Laub an, Enten, Ruderboote und einmal einen kompletten Steg.',
  kaeferon:
    'Klebt sich Steinchen auf den Rücken, bis niemand es mehr vom Weg unterscheiden kann. Schau bitte, wohin du trittst.',
  panzerkaefer: 'Stößt um, was ihm im Weg steht, und geht danach außen herum.',
  knistrion:
    'Versucht, Glühwürmchen das Morsen beizubringen. Bisher senden sie nur Unsinn, den aber mit Begeisterung.',
  voltrion: 'Sein Horn zieht Blitze an. Zurückwerfen kann es sie auch, und es zielt gut.',
  funkolo: 'Tanzt Kreise ins trockene Gras und tritt hinterher alles ordentlich aus. Fast alles.',
  flammaro:
    'Ein Kopfschütteln, und es regnet Funken. Friseure bedienen eine Glutmähne nur zu zweit: Einer schneidet, einer hält den Eimer.',
  doesi: 'Wacht auf, sieht dich an, beschließt, dass du ein Traum bist, und schläft weiter.',
  schlummkoloss:
    'Von Herbst bis Frühling gilt es als Hügel. Ein Dorf stand laut Chronik drei Winter lang darauf und hat nie besser geschlafen.',
  floeckchen:
    'Kein Flöckchen gleicht dem anderen. Schmollt eines, dann schneit es im Umkreis von genau einem Meter.',
  frostpfote: 'Ritzt nachts Muster in gefrorene Fensterscheiben. Am Morgen sind sie auf der Innenseite.',
  gletscherloewe:
    'Weil sein Brüllen Lawinen auslöst, flüstert es. Hörst du das Flüstern, stehst du schon zu nah.',
  buddelmaus:
    'Gräbt sich ein, sobald man es grüßt. In besonders höflichen Gegenden steht deshalb kein Zaun mehr gerade.',
  grabolin:
    'Unter dem Acker hat es sich eingerichtet: Vorratskammer, Schlafzimmer und ein Saal nur für schöne Steine.',
  erdbrecher: 'Wo es herauskommt, war vorher keine Tür. Drei Bergwerke verdanken ihm ihren Notausgang.',
  wollini:
    'Läuft jedem nach, der aussieht, als wüsste er, wo es langgeht. So sind schon ganze Herden auf fremden Hochzeiten gelandet.',
  wollmond:
    'Menschen zählen Schafe, um einzuschlafen. Ein Wollmond zählt Menschen und kommt nie über sieben.',
  wolkenwidder:
    'Weidet auf Wolken, und was es übrig lässt, kommt als Regen herunter. In trockenen Sommern legen Bauern ihm Salz aufs Dach.',
  glimmstein:
    'Passt in zwei Hände und wärmt sie einen ganzen Winter. Denk nur daran, es abends aus der Jackentasche zu lassen.',
  lavabrocken:
    'Beim Abkühlen bekommt es schlechte Laune. Kluge Schmiede bringen ihm deshalb morgens Kohlen ans Bett, noch vor dem eigenen Kaffee.',
  vulkanit: 'Bricht alle hundert Jahre aus und entschuldigt sich danach mit sehr fruchtbarer Erde.',
  troepfli:
    'Gestern war es noch Regen, morgen wird es vielleicht eine Wolke. Bis dahin würde es gern in deiner Trinkflasche wohnen.',
  wellenspringer:
    'Begleitet Fähren bis in den Hafen und sieht dort traurig den Leuten nach, die lieber zu Fuß gehen.',
  ozeanwal: 'Seekarten verzeichnen seinen Rücken als Inselgruppe, zwei der Inseln mit Fährverbindung.',
  laternchen: 'Leuchtet Kindern heim, die zu lange draußen waren, und verrät den Eltern nichts.',
  irrlicht:
    'Kennt jeden Weg durchs Moor, die meisten davon falsch. Es begleitet dich trotzdem, allein ist es dort so still.',
  sternlaterne:
    'In jeder Sternlaterne brennt ein Wunsch, den jemand vor langer Zeit vergessen hat. Sie leuchtet weiter, falls er noch abgeholt wird.',
  summsel: 'Beherrscht genau einen Ton, den aber zweistimmig.',
  brummblitz: 'Kann Regenschirme nicht leiden, Limonade auch nicht, und schon gar nicht das Wort „Bienchen“.',
  gewitterhummel:
    'Nach allen Berechnungen dürfte es nicht fliegen können. Die Berechnungen wurden vom Blitz getroffen.',
  pilzling: 'Wächst über Nacht dort, wo am Tag zuvor jemand ein Geheimnis erzählt hat.',
  hutpilz: 'Unter seinem Schirm ist es trocken, still und immer kurz nach Mitternacht.',
  sporenfuerst:
    'Lädt Wanderer zum Tee ein und erkundigt sich nach Wäldern, die es längst nicht mehr gibt. Sag ihm ruhig, es gehe ihnen gut.',

  fenro:
    'Ein Experiment von Professor Ulme in Sonnenhain ging schief, das Licht bekam einen Riss, und Fenro fiel heraus. Es gleicht dem Fuchsabenteurer Fenro aufs Haar, und keiner von beiden will der Doppelgänger sein.',

  hutzel: 'Der Hut ist ihm zu groß. Es lüftet ihn zum Gruß, sieht endlich, wer da steht, und rennt weg.',
  hutzelhut:
    'Unter dem Hut hebt es auf, was im Wald verloren ging: Knöpfe, Schlüssel und einen Ehering, den es wirklich gern zurückgäbe.',
  pilzkoenig:
    'Regiert seit Menschengedenken im Sitzen. Sein einziges Gesetz lautet, dass vor Mittag keiner geweckt wird.',
  alpuff: 'Niest Schneeflocken. Wer es kitzelt, braucht eine Schaufel.',
  alpakron:
    'Trägt die Nase so hoch, dass im Winter Schnee darauf liegen bleibt. Hochnäsig ist es nicht, es mag nur die Aussicht.',
  brummsel: 'Fliegt rückwärts aus jeder Blüte heraus und bedankt sich bei ihr.',
  brummritter:
    'Hat einer Blume ewige Treue geschworen. Im Winter steht es in voller Rüstung vor der leeren Wiese und wartet.',
  glubbi: 'Drückt sein Gesicht an alles, hinter dem Wasser sein könnte: Bullaugen, Einmachgläser, Brillen.',
  glubbadon:
    'Schläft in versunkenen Schiffen, immer in der Kapitänskajüte. Läutet unten eine Glocke, dann träumt es schlecht.',
  kieselchen:
    'So rund und glatt, dass man es gern einsteckt. Dann liegt es auf irgendeinem Fensterbrett und hat Heimweh nach seinem Bach.',
  felsgoliath:
    'Seine Schritte kündigen sich in der Teetasse an. Man hat danach noch Zeit, in Ruhe auszutrinken und umzuziehen.',
  drakelino: 'Bläst Rauchringe und springt hindurch. Der Rekord steht bei drei, dann kam ein Schluckauf.',
  drakoflamm: 'Andere Drachen bewachen Gold. Drakoflamm bewacht eine Bratpfanne und spricht nicht darüber.',
  huschel: 'Geht nur deshalb durch Wände, weil es an Türen jemandem begegnen könnte.',
  schaedelspuk:
    'Sein Zähneklappern vertreibt die Mutigsten. Dabei ist ihm bloß kalt, seit sehr langer Zeit schon.',
  schleimi: 'Passt durch jedes Schlüsselloch. Nur das Grinsen bleibt manchmal kurz hängen.',
  stachelschleim: 'Würde gern umarmt werden und sieht ein, dass das schwierig ist. Daher die Laune.',
  glibber:
    'Wackelt noch, wenn es längst stillsitzt. Schon mancher kam mit dem Löffel und ging mit einem Freund.',
  glibberella:
    'Man kann durch Glibberella hindurchsehen. Was man dahinter sieht, ist nicht immer das Zimmer, in dem man steht.',
  kaktino:
    'An einem einzigen Tag im Jahr blüht es. Das Datum hält es geheim, sonst kommen wieder alle gucken.',
  kaktoron:
    'Steht mit erhobenen Armen in der Wüste. Das heißt nicht „Ich ergebe mich“, sondern „Komm doch her“.',
  flossi: 'Vergisst alles nach drei Sekunden. Darum freut es sich jedes Mal so, dich kennenzulernen.',
  flossbert: 'Treibt bei Ebbe auf dem Rücken und berät Einsiedlerkrebse in Wohnungsfragen.',
  zottelchen:
    'Hüpft von einer Fußspur der Großen zur nächsten. Wer ihm nachgeht, glaubt bis zuletzt, er sei einem Riesen auf den Fersen.',
  frostzottel:
    'In seinem Fell überwintern elf Spatzen, zwei Schneehasen und ein Postbote, der eigentlich nur kurz klingeln wollte.',
  sternling:
    'Fragt nach dem Weg und meint den zum übernächsten Stern. Eine Wanderkarte nimmt es trotzdem gern, wegen der Farben.',
  kosmolino:
    'Jede Nacht funkt es nach Hause. Im letzten Winter kam eine Antwort, und seitdem packt es den Koffer, packt ihn aus und packt ihn wieder.',
  funkobold:
    'Pustet Kerzen an. Auf fremden Geburtstagen ist es deshalb gefürchtet und wird doch immer eingeladen.',
  feuerkobold: 'Wohnt im Schornstein und zahlt die Miete in Ruß. Mahnungen verbrennt es ungelesen.',
  eiskobold: 'Friert Pfützen genau dann zu, wenn jemand Wichtiges kommt.',
  frostkobold:
    'Stiehlt immer nur den linken Handschuh. Den rechten lässt es liegen, damit man weiß, dass es Absicht war.',
  ninjo: 'Steht schon die ganze Zeit hinter dir. Es traut sich nur nicht, etwas zu sagen.',
  schattenninjo:
    'Landet lautlos, siegt lautlos, verschwindet lautlos. Dann kommt es zurück und fragt, ob man den Salto gesehen hat.',
  grunzel: 'Fordert jeden zum Ringkampf heraus, auch Zaunpfähle. Gegen die steht es unentschieden.',
  grunzbrocken:
    'Verständigt sich durch Grunzen, allerdings in ganzen Sätzen. Der Tritt gegen den Baum ist das Ausrufezeichen.',
  gurri: 'Nickt zu allem, was du sagst. Sehr beliebt bei Leuten, die sich längst entschieden haben.',
  piepgurr: 'Sitzt auf Stromleitungen, bis der Bauch kribbelt, und lässt sich dann kichernd fallen.',
  gackel: 'Kräht bei Sonnenaufgang, bei Sonnenuntergang und nach jeder Wolke. Sicher ist sicher.',
  goldgackel: 'Seit sein Gefieder golden schimmert, möchte es gesiezt werden. Auf ein Du folgt der Schnabel.',
  miezo: 'Liegt auf der Zeitung, auf der Landkarte und, falls nötig, auf dem Brief, den du gerade schreibst.',
  mieztiger: 'Glüht nachts im Gebüsch wie ein Ofen mit Augen. Der weiche Bauch ist eine Falle.',
  hoppla: 'Springt erst und schaut dann. Das Wort „Hoppla“ soll von seinen Nachbarn stammen.',
  hopplord:
    'Klopft es mit dem Hinterlauf, springen im ganzen Tal die Kellertüren auf. Der Hüpfkönig hält das für Beifall.',
  quakon: 'Beantwortet jede Frage, man muss nur ungefähr eine Woche warten. Dafür stimmt die Antwort.',
  quakkoenig:
    'Wurde einmal geküsst, versuchsweise. Verwandelt hat sich nichts, nur der Teich heißt seither „Hof“.',
  rexi: 'Will später ein Ungeheuer werden. Bis es so weit ist, übt es an Gänseblümchen.',
  rexodon:
    'Ein Ungeheuer, wie es im Buche steht, mit Feueratem und allem. Um Gänseblümchen macht es einen Bogen, aus alter Freundschaft.',
  wirbelchen: 'Bringt Frisuren durcheinander, Wäscheleinen und sehr ordentliche Menschen.',
  sturmwirbel:
    'In seiner Mitte ist es vollkommen still. Dort hütet es einen Papierdrachen, den ein Kind vor Jahren losgelassen hat.',
  mungolo: 'Klopft an jeden Stein und horcht, wer zu Hause ist.',
  mungoroo: 'Boxt mit Felsen und lässt sie ab und zu gewinnen, damit sie die Lust nicht verlieren.',
  tintel:
    'Schreibt Briefe mit der eigenen Tinte und schickt keinen davon ab. Nach Stürmen findet man Anfänge am Strand: „Liebe Küste“.',
  tintoktopus: 'Acht Arme, acht Kissen. Wo es atmet, ist das Meer ein wenig dunkler als nötig.',
  maskerl: 'Unter der Maske ist eine kleinere Maske. Weiter hat noch niemand gefragt.',
  maskerado: 'Trägt zu jedem Streit ein anderes Gesicht. Das freundliche ist das gefährlichste.',
  zauberwicht:
    'Kann Löffel verschwinden lassen. Am Spruch, der sie zurückholt, arbeitet es noch und isst solange mit den Fingern.',
  erzzauberer:
    'Hat einen Zauber gegen die Müdigkeit gefunden. Aufschreiben wollte es ihn gleich nach dem Nickerchen.',
}
