/**
 * How the professor of each region introduces himself or herself; the index is the region id. Every one
 * names the region's two types and has noticed something that belongs to the story.
 */
// biome-ignore format: one professor a line
export const PROFESSORS: readonly { readonly intro: string }[] = [
  { intro: 'Professor Ulme, aber das weißt du ja. Im Moostal leben Pflanzen-Pukaris und Normal-Pukaris, und mein Gemüsebeet finden sie alle köstlich. Nur unser Himmelslicht macht mir Sorgen: Abends brauche ich zum Lesen neuerdings eine Lampe.' },
  { intro: 'Nicht auf den Eimer setzen, der ist bewohnt! Ich bin Professorin Marea. Bei mir gehen Wasser-Pukaris ein und aus, und die Flug-Pukaris klauen ihnen den Fisch. Nachts singt weit draußen etwas Großes. Es klingt, als ob es jemanden warnt.' },
  { intro: 'Volt! Professor Volt! Gib mir lieber nicht die Hand, ich bin geladen. Im Funkenfeld tanzen die Elektro-Pukaris um die Windräder, und die Normal-Pukaris klatschen dazu. Aber seit Tagen kommen die Kleinen vom Tanzen heim und sind leer wie alte Batterien.' },
  { intro: 'Sprich leise, der Stuhl neben dir ist besetzt. Ja, der leere. Ich bin Professorin Liora. Hier wachsen Pflanzen-Pukaris, und in ihrem Schatten wohnen Geist-Pukaris. Früher haben sie mich gekitzelt. Jetzt verstecken sie sich vor allem, was Schuhe trägt.' },
  { intro: 'Bork. Professor. Unten Pflanzen-Pukaris, oben Flug-Pukaris, dazwischen ich. Mehr sage ich sonst nicht. Aber gestern habe ich elf Nester gezählt. In elf davon war keiner zu Hause.' },
  { intro: 'Professorin Aeris! Guten Tag! Oh, ich schreie ja. Das kommt vom Wind. Flug-Pukaris reiten hier auf den Böen, Elektro-Pukaris auf den Blitzen. Nur letzte Nacht flog keines. Da war ein Ballon am Himmel, und er fuhr gegen den Wind.' },
  { intro: 'Ignis, Professor für Vulkane und verbrannte Augenbrauen. Die Feuer-Pukaris baden hier in Lava, die Gestein-Pukaris halten darin Mittagsschlaf. Ein Vulkan darf grollen, rülpsen und spucken. Aber unserer summt. Immer denselben Ton, wie ein Kühlschrank.' },
  { intro: '… elf, zwölf, dreizehn … Jetzt bin ich raus. Professorin Nova, guten Abend. Hier ist immer Abend. Geist-Pukaris leuchten mir beim Schreiben, Normal-Pukaris schlafen auf den Sternkarten. Eines der sechzehn Lichter flackert. Doch kaum hatte ich es im Teleskop, rauschte es nur noch.' },
  { intro: 'Hier drüben. Nein, weiter links. Ja, ich heiße wirklich Professor Nebel. Wasser-Pukaris finden im Moor jeden Weg, Geist-Pukaris brauchen keinen. Sie bringen mir, was sie im Schlamm finden. Früher waren das Muscheln. Diese Woche waren es Käfigschlösser.' },
  { intro: 'Tür zu, es zieht! Danke. Professorin Fjella. Ich mag Eis-Pukaris, Gestein-Pukaris und Leute, die nicht viel reden. Hier ist es so still, dass man den Schnee landen hört. Und seit Kurzem einen Bohrer.' },
  { intro: 'Schön festhalten beim Händeschütteln, ich war bis eben im Baum und wackle noch! Professorin Linde. Die Pflanzen-Pukaris halten den Weltenbaum zusammen, die Flug-Pukaris zahlen Miete in Federn. Neulich hing in der Krone etwas Großes, Violettes. Ich fürchte, es war kein Obst.' },
  { intro: 'Einundzwanzig, zweiundzwanzig, rumms! Der war nah. Ich bin Professorin Tessa. Elektro-Pukaris rufen hier die Blitze, Feuer-Pukaris wärmen sich an den Einschlägen. Nur donnert es jetzt manchmal, ohne dass es vorher geblitzt hat. Wo bleiben die Blitze?' },
  { intro: 'Granit. Hart, aber herzlich, sagt meine Assistentin. Herzlich sagt sie leiser. Im Berg schlafen Gestein-Pukaris, die älter sind als die Stadt, und Geist-Pukaris erzählen ihnen gute Träume. Die Kristalle summen dazu. Seit einer Woche summen sie falsch.' },
  { intro: 'Entschuldige den Bademantel, für mich ist es früh am Morgen. Luna, Professorin für alles, was nachts wach ist. Mit der Flut kommen die Wasser-Pukaris, mit dem Mond die Geist-Pukaris. Und vorgestern kam ein Mann mit Katze, hat sich bei einer Krabbe entschuldigt und ist weitergerannt.' },
  { intro: 'Trink erst einmal etwas, reden können wir danach. Ich bin Professor Solan. Abends gehen hier die Feuer-Pukaris ins Bett und die Flug-Pukaris auf ihre Stange. Nur um den Tempel kreist jede Nacht etwas Brennendes. Ich dachte immer, das hätte meine Großmutter erfunden.' },
  { intro: 'Setz dich, die Luft ist dünn hier oben. Der Tee leider auch. Professorin Astra, willkommen. Flug-Pukaris bringen uns die Post, Feuer-Pukaris halten die Ballone warm. Vom Fenster aus siehst du alle sechzehn Lichter. Springt auf dem Gipfel die Maschine an, ducken sie sich.' },
]
