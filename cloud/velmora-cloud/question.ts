/**
 * Asks before one save takes another's place. Unlike the browser's own window it begins on the answer that changes
 * nothing, and can be answered by controller.
 */
import { element, keyEvents, pointerEvents, shield } from '../shared/elements.ts'
import { styleDialogs } from './panel/style.ts'

/** The question's first line is its heading. */
export function agreed(question: string, yes: string): Promise<boolean> {
  styleDialogs()
  const [heading = '', ...text] = question.split('\n')
  const title = element('b', { id: 'velmora-question' }, heading)
  const no = element('button', { className: 'velmora-plain', autofocus: true }, 'Abbrechen')
  const form = element(
    'form',
    { method: 'dialog' },
    title,
    element('p', {}, text.join(' ')),
    element('button', { value: 'yes' }, yes),
    no,
  )
  const dialog = element('dialog', { className: 'velmora-pair' }, form)
  dialog.setAttribute('aria-labelledby', title.id)
  shield(dialog, ...keyEvents, ...pointerEvents)
  document.body.append(dialog)
  dialog.showModal()
  return new Promise(resolve => {
    dialog.addEventListener('close', () => {
      dialog.remove()
      resolve(dialog.returnValue === 'yes')
    })
  })
}
