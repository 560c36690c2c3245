/** How a speaker feels; it colours the voice and the gestures. */
export type Mood = 'talk' | 'happy' | 'worried' | 'angry' | 'surprised' | 'sad'

export interface DialogueLine {
  /** Shown on the name plate; signs and messages have none. */
  who?: string
  mood?: Mood
  text: string
}

export interface StorySlide {
  title: string
  text: string
}

/** What is said around a battle of the story. */
export interface StoryScene {
  title: string
  intro: readonly DialogueLine[]
  /** After the player has won. */
  win: readonly DialogueLine[]
}
