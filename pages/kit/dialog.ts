/** Questions to the player. Unlike the browser's own windows they can be answered by controller. */
import { element } from '../../cloud/shared/elements.ts'

/** Resolves with the chosen answer; null for none. */
function ask(content: readonly Node[], answers: readonly HTMLButtonElement[]): Promise<string | null> {
  const buttons = element('div', { className: 'buttons' }, ...answers)
  const form = element('form', { method: 'dialog' }, ...content, buttons)
  const dialog = element('dialog', { className: 'question' }, form)
  document.body.append(dialog)
  dialog.showModal()
  return new Promise(resolve => {
    dialog.addEventListener('close', () => {
      dialog.remove()
      resolve(dialog.returnValue || null)
    })
  })
}

const answer = (value: string, label: string, className = '') =>
  element('button', { value, className, type: value ? 'submit' : 'button' }, label)

function cancel(): HTMLButtonElement {
  const made = answer('', 'Abbrechen', 'quiet')
  made.addEventListener('click', () => made.closest('dialog')!.close())
  return made
}

/** Begins on the answer that changes nothing, since a key that is held or pressed twice gives it at once. */
export async function confirmed(question: string, yes: string): Promise<boolean> {
  const text = element('p', {}, question)
  const no = cancel()
  no.autofocus = true
  return (await ask([text], [answer('yes', yes, 'danger'), no])) === 'yes'
}

/** Null when the player thinks better of it. */
export async function askText(
  question: string,
  value: string,
  { maxLength = 20, yes = 'Übernehmen' } = {},
): Promise<string | null> {
  const field = element('input', { value, maxLength, autocomplete: 'off', autofocus: true })
  const label = element('label', {}, question, field)
  return (await ask([label], [answer('yes', yes, 'main'), cancel()])) === 'yes' ? field.value : null
}

/** An announcement with things of its own to press; the returned function closes it. */
export function openDialog(content: readonly Node[], label: string): () => void {
  const dialog = element('dialog', { className: 'question', ariaLabel: label }, ...content)
  document.body.append(dialog)
  dialog.addEventListener('close', () => dialog.remove())
  dialog.showModal()
  return () => dialog.close()
}
