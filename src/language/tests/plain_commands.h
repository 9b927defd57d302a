#pragma once

namespace vebo {

/// Plain commands, which need no model: a meaning, and below it the ways to say it. Where only the
/// beginning of a meaning stands here, the rest is of no account.
inline constexpr const char *plainCommands = R"(
["confirm"]
    confermo | confermo pure | si confermo | si confermo pure | conferma | confermato | confirm
    i confirm | yes confirm | confirmed
["cancelAll"]
    ferma tutto | stop everything | annulla tutto | stop all | ferma tutti | cancel everything
    basta tutto
["cancel"]
    stop | stoppa | ferma | fermati | annulla | cancel | basta | interrompi | abort
    lascia perdere | never mind | nevermind | cancella
["dismiss"]
    non ti ho chiamato | non parlavo con te | non sto parlando con te | non dicevo a te
    non era per te | i wasn t talking to you | i wasnt talking to you | not talking to you
    i didn t call you | i didnt call you | not you
["wakeWord",false]
    spegni il microfono | spegni microfono | smetti di ascoltare | non ascoltare
    chiudi il microfono | disattiva il microfono | microfono off | stop listening
    turn off the mic | turn off the microphone | mic off | stop listening to me
["wakeWord",true]
    accendi il microfono | riaccendi il microfono | ascolta di nuovo | torna ad ascoltare
    attiva il microfono | microfono on | start listening | turn on the mic
    turn on the microphone | mic on | listen again
["muteVoice",true]
    non parlare | non parlare piu | smetti di parlare | modalita silenziosa | muta vebo
    silenzia vebo | voce off | togli la voce | rispondi per scritto | rispondimi per scritto
    solo testo | stop talking | mute yourself | mute vebo | silent mode | text only | dont talk
    don t talk | voice off
["muteVoice",false]
    torna a parlare | puoi parlare | parla di nuovo | riattiva la voce | voce on
    rispondi a voce | rimetti la voce | talk again | start talking | unmute yourself
    unmute vebo | voice on | you can talk
["status"]
    come va | come procede | come procedono | stato | lo stato | status | a che punto siamo
    a che punto sei | a che punto sono | situazione | aggiornamenti | novita | how is it going
    how s it going | whats the status | what s the status | status update | progress
["stealth",true]
    modalita stealth | attiva la modalita stealth | attiva modalita stealth | attiva stealth
    stealth | vai in stealth | modalita invisibile | attiva la modalita invisibile
    diventa invisibile | stealth mode | stealth mode on | turn on stealth mode
    enable stealth mode | go stealth | stealth on
["stealth",false]
    disattiva la modalita stealth | disattiva modalita stealth | disattiva stealth
    esci dalla modalita stealth | togli la modalita stealth | disattiva la modalita invisibile
    esci dalla modalita invisibile | stealth mode off | turn off stealth mode
    disable stealth mode | exit stealth mode | stealth off
["usage"]
    quanto ho speso | quanto ho speso oggi | quanti token ho usato | quanti token ho usato oggi
    consumo di oggi | come sono messo con i limiti | limiti degli agenti | utilizzo degli agenti
    how much did i spend | how much did i spend today | token usage | my usage | usage today
    how many tokens did i use | how many tokens did i use today | quanti token
["clock","time"]
    che ore sono | che ora e | che ore sono adesso | che ora e adesso | dimmi l ora
    mi dici l ora | sai che ore sono | what time is it | what s the time | whats the time
    what is the time | what time is it now | tell me the time
["clock","date"]
    che giorno e oggi | che giorno e | che data e oggi | che data e | quanti ne abbiamo oggi
    quanti ne abbiamo | what day is it | what day is it today | what s the date | whats the date
    what s the date today | whats the date today | what is the date | what is the date today
    what s today s date | what is today s date
["agentTask"]
    fallo tu | fai tu | pensaci tu | fallo per me | do it for me | do it yourself | you do it
    go ahead and do it
["cancelTimer",false]
    annulla il timer | annulla timer | cancella il timer | ferma il timer | togli il timer
    spegni il timer | stop timer | stop the timer | cancel the timer | cancel timer
    annulla i timer | cancella i timer
["cancelTimer",true]
    annulla la sveglia | cancella la sveglia | togli la sveglia | disattiva la sveglia
    spegni la sveglia | ferma la sveglia | cancel the alarm | cancel alarm | turn off the alarm
    stop the alarm
["timerStatus"]
    quanto manca | quanto manca al timer | quanto manca alla sveglia | quanto tempo manca
    quanto tempo resta | quanto resta | che timer ho | timer attivi | how much time is left
    quanto manca ancora | how long is left | how much time left | time left | timer status
    how long left
["volume","up"]
    alza il volume | alza volume | alza l audio | alza | volume su | piu volume
    volume piu alto | aumenta il volume | aumenta volume | volume up | turn up the volume
    turn the volume up | turn it up | louder | raise the volume | alza un po il volume
    alza un po
["volume","down"]
    abbassa il volume | abbassa volume | abbassa l audio | abbassa | volume giu | meno volume
    volume piu basso | diminuisci il volume | diminuisci volume | volume down
    turn down the volume | turn the volume down | turn it down | quieter | lower the volume
    abbassa un po il volume | abbassa un po
["volume","mute"]
    muto | metti muto | metti in muto | silenzia | silenzio | togli l audio | togli audio | mute
    mute audio | audio off | disattiva l audio | disattiva audio
["volume","unmute"]
    togli muto | togli il muto | riattiva l audio | riattiva audio | unmute | audio on
    attiva l audio
["media","play"]
    play | riprendi | riprendi la musica | resume | riproduci | play music
    fai partire la musica | metti la musica | metti play
["media","pause"]
    pausa | pause | metti in pausa | metti pausa | pause music | ferma la musica | stop music
    stop the music | pausa musica
["media","playPause"]
    play pause
["media","next"]
    prossima canzone | prossima traccia | prossimo brano | canzone successiva
    traccia successiva | brano successivo | next | next song | next track | skip | skip song
    salta | salta canzone | salta brano | metti la prossima | metti la successiva
    metti il prossimo | la prossima | la successiva | prossima | successiva
    passa alla prossima | vai alla prossima | vai alla successiva | passa alla successiva
    cambia canzone | cambia brano | cambia pezzo | metti un altra canzone | un altra canzone
    salta questa | salta questa canzone | skippa | skippa questa | avanti | prossimo pezzo
    pezzo successivo | next one | play the next one | play the next song | skip this
    skip this song | skip it | another song | change the song
["media","previous"]
    canzone precedente | traccia precedente | brano precedente | previous | previous song
    previous track | last song | metti la precedente | metti il precedente | la precedente
    precedente | torna alla precedente | vai alla precedente | passa alla precedente
    rimetti quella di prima | metti quella di prima | quella di prima
    rimetti la canzone di prima | la canzone di prima | pezzo precedente | indietro
    previous one | play the previous one | play the previous song | go back a song
    the one before
["media","restart"]
    ricomincia la canzone | da capo | dall inizio | rimetti dall inizio | riavvia la canzone
    ricomincia il brano | restart the song | restart song | from the beginning | start over
["lockScreen"]
    blocca lo schermo | blocca schermo | blocca il mac | blocca il computer | lock screen
    lock the screen | lock my mac | lock the mac | lock computer | lock | blocca
["sleepDisplay"]
    spegni lo schermo | spegni schermo | spegni il display | spegni display | sleep display
    turn off the screen | turn off the display | turn off display | display off | screen off
["battery"]
    quanta batteria ho | quanta batteria | quanta batteria mi resta | livello batteria
    livello della batteria | batteria | stato della batteria | quanta carica ho | battery
    battery level | how much battery | how much battery do i have | how much battery is left
    battery status
["darkMode",true]
    attiva la modalita scura | attiva modalita scura | modalita scura | metti la modalita scura
    tema scuro | metti il tema scuro | dark mode | dark mode on | turn on dark mode
    enable dark mode | switch to dark mode
["darkMode",false]
    disattiva la modalita scura | togli la modalita scura | modalita chiara
    metti la modalita chiara | tema chiaro | metti il tema chiaro | light mode | dark mode off
    turn off dark mode | disable dark mode | switch to light mode
["darkMode",null]
    cambia tema | inverti il tema | toggle dark mode
["brightness",true]
    alza la luminosita | aumenta la luminosita | piu luminosita | schermo piu luminoso
    brightness up | increase brightness | turn up the brightness | brighter
["brightness",false]
    abbassa la luminosita | diminuisci la luminosita | meno luminosita | schermo meno luminoso
    brightness down | decrease brightness | turn down the brightness | dimmer
["smallTalk"]
    grazie | grazie mille | thanks | thank you | come stai | tutto bene | chi sei
    cosa sai fare | che cosa sai fare | cosa puoi fare | come ti chiami | how are you
    who are you | what can you do | what s your name | whats your name | sei li | ci sei
    are you there
["newChat",null]
    nuova chat | new chat | nuova conversazione | new conversation | chat nuova
["continueSession",null]
    continua | continue | vai avanti | go on | keep going | prosegui | carry on
["readLastAnswer",null]
    leggimi l ultima risposta | leggi l ultima risposta | dimmi l ultima risposta
    cosa ha risposto | cosa ha detto | cos ha detto | che ha detto | read me the last answer
    read the last answer | read me the last reply | read me the last response | what did it say
    what was the last answer | what did it answer
["openLastSession",null]
    mostrami l ultima sessione | apri l ultima sessione | mostra l ultima sessione
    fammi vedere l ultima sessione | mostrami l ultima conversazione
    apri l ultima conversazione | riapri l ultima sessione | l ultima sessione
    show me the last session | open the last session | show the last session
    show me the last conversation | open the last conversation | open my last session
    last session
["showHistory"]
    mostrami la cronologia | apri la cronologia | fammi vedere la cronologia
    mostra la cronologia | cronologia | mostrami le sessioni | mostra le sessioni
    show me the history | show the history | open the history | show history | open history
    history | show me the sessions | show sessions
["git","summary"]
    cosa ha cambiato | che cosa ha cambiato | cosa e cambiato | quali file ha cambiato
    what changed | what did it change | which files changed
["git","show"]
    mostrami le modifiche | fammi vedere le modifiche | mostra le modifiche | mostrami il diff
    mostra il diff | fammi vedere il diff | show me the changes | show the changes
    show me the diff | show the diff
["git","commit"]
    committa | fai il commit | fai commit | fai un commit | committa tutto | commit | commit it
    commit the changes | make a commit
["git","push"]
    pusha | fai il push | fai push | push | push it | push the changes
["git","pr"]
    apri una pr | apri una pull request | crea una pr | crea una pull request | fai una pr
    open a pr | open a pull request | create a pr | create a pull request
["git","merge"]
    unisci | unisci le modifiche | unisci il worktree | fai il merge | fai merge | merge
    merge it | merge the worktree | merge the changes
["music","favorite",true]
    mi piace questa canzone | metti mi piace | aggiungi ai preferiti | metti nei preferiti
    aggiungi questa canzone ai preferiti | like this song | i like this song | i love this song
    add to favorites | add this song to favorites | add this song to my favorites
["music","favorite",false]
    togli mi piace | togli dai preferiti | rimuovi dai preferiti
    togli questa canzone dai preferiti | unlike this song | remove from favorites
    remove this song from favorites | remove this song from my favorites
["music","saveToLibrary"]
    salva questa canzone | salva la canzone | aggiungi alla libreria
    aggiungi questa canzone alla libreria | save this song | add to library
    add this song to my library | add this song to the library
["briefing"]
    briefing | buongiorno | good morning | morning briefing | briefing del mattino | il briefing
    fammi il briefing | dammi il briefing | give me the briefing | daily briefing

["bluetooth",true]
    accendi il bluetooth | accendi bluetooth | attiva il bluetooth | attiva bluetooth
    turn on bluetooth | bluetooth on | enable bluetooth
["bluetooth",false]
    spegni il bluetooth | spegni bluetooth | disattiva il bluetooth | disattiva bluetooth
    turn off bluetooth | bluetooth off | disable bluetooth
["focus",true]
    attiva non disturbare | metti non disturbare | non disturbare | attiva full immersion
    attiva la full immersion | modalita concentrazione | attiva la modalita concentrazione
    do not disturb | turn on do not disturb | do not disturb on | turn on focus | focus on
["focus",false]
    disattiva non disturbare | togli non disturbare | spegni non disturbare
    disattiva full immersion | disattiva la full immersion | turn off do not disturb
    do not disturb off | turn off focus | focus off
["newFolder"]
    nuova cartella | crea una cartella | crea una nuova cartella | fai una nuova cartella
    new folder | create a folder | create a new folder | make a new folder
["lastDownload"]
    mostrami l ultimo download | ultimo download | l ultimo file scaricato
    mostrami l ultimo file scaricato | dov e l ultimo download | show my last download
    last download | latest download | show me my last download
["playMix"]
    cambia musica | altra musica | change the music | different music | another mix
    metti un po' di musica
["wifi",true]
    accendi il wifi | accendi il wi fi | attiva il wifi | attiva il wi fi | accendi wifi
    accendi wi fi | attiva wifi | attiva wi fi | wifi on | wi fi on | turn on wifi
    turn on wi fi | turn wifi on | turn wi fi on | enable wifi | enable wi fi
["wifi",false]
    spegni il wifi | spegni il wi fi | disattiva il wifi | disattiva il wi fi | spegni wifi
    spegni wi fi | disattiva wifi | disattiva wi fi | wifi off | wi fi off | turn off wifi
    turn off wi fi | turn wifi off | turn wi fi off | disable wifi | disable wi fi
["browser","newTab"]
    nuova scheda | apri una nuova scheda | apri una scheda | new tab | open a new tab
["browser","closeTab"]
    chiudi la scheda | chiudi scheda | chiudi questa scheda | close tab | close the tab
    close this tab
["browser","reopenTab"]
    riapri la scheda | riapri la scheda chiusa | riapri l ultima scheda | reopen tab
    reopen the tab | reopen closed tab | reopen the last tab
["browser","back"]
    torna indietro | pagina precedente | go back | previous page
["browser","forward"]
    pagina successiva | go forward | next page
["browser","reload"]
    ricarica | ricarica la pagina | aggiorna la pagina | reload | reload the page | refresh
    refresh the page
["screenshot"]
    fai uno screenshot | cattura lo schermo | take a screenshot
["volume","set",30]
    volume 30 | metti il volume a trenta
["volume","set",50]
    volume al 50%
["volume","set",40]
    set the volume to 40
["window","left"]
    metti la finestra a sinistra | left half | metà sinistra | move the window to the left
["window","right"]
    sposta la finestra a destra | metà destra | right half | put this window on the right
["window","top"]
    metti la finestra in alto | move the window to the top
["window","bottom"]
    metti la finestra in basso | move the window to the bottom
["window","center"]
    centra la finestra | center the window | metti la finestra al centro
["window","maximize"]
    massimizza la finestra | massimizza | maximize the window
["window","minimize"]
    minimizza la finestra | minimizza | minimize the window
["window","fullscreen"]
    schermo intero | metti a schermo intero | full screen
["window","nextDisplay"]
    sposta la finestra sull'altro schermo | move the window to the next display
["settingsPane","wifi"]
    apri le impostazioni del wifi | impostazioni del wifi | open the wifi settings
    settings for wifi
["settingsPane","bluetooth"]
    apri le impostazioni del bluetooth | impostazioni del bluetooth | bluetooth settings
["settingsPane","wallpaper"]
    apri le impostazioni dello sfondo | impostazioni dello sfondo | wallpaper settings
["settingsPane","keyboard"]
    apri le impostazioni della tastiera | impostazioni della tastiera | keyboard settings
["settingsPane","privacy"]
    apri le impostazioni della privacy | impostazioni della privacy
["settingsPane","sound"]
    open the sound settings
["openFolder","documents"]
    apri i documenti | open the documents
["openFolder","downloads"]
    apri i download | open my downloads
["openFolder","pictures"]
    apri la cartella immagini | open the pictures folder
["openFolder","music"]
    apri la cartella musica | open the music folder
["openFolder","desktop"]
    apri la scrivania
["findFiles","contratto","pdf"]
    trova il pdf del contratto
["findFiles","fattura","pdf"]
    trova i miei pdf sulla fattura
["findFiles","vendite","presentation"]
    trova la presentazione sulle vendite
["findFiles","mare","image"]
    cerca le mie foto del mare
["findFiles","preventivo","any"]
    trova il file che si chiama preventivo
["findFiles","rent","pdf"]
    find the pdf about the rent
["webSearch","foto di gatti"]
    cerca foto di gatti
["webSearch","recipes"]
    search recipes on google | search for recipes online
["openApp","note"]
    apri l'app Note
["openApp","calendario"]
    apri il calendario
["openApp","calculator"]
    open the calculator
["openURL","https://example.com"]
    apri example.com | open example dot com
["playMix","focus"]
    metti musica per studiare
["playMix","happy"]
    something happier
["playMix","calm"]
    play some relaxing music
["playMusic","Vento del Nord"]
    metti Vento del Nord su Spotify
["music","playPlaylist","palestra"]
    metti la playlist palestra
["music","playPlaylist","running"]
    play my playlist running
["music","makePlaylist","musica rilassante","sera"]
    crea una playlist di musica rilassante chiamata Sera
["music","addToPlaylist","viaggio"]
    aggiungi questa canzone alla playlist viaggio
["music","addToPlaylist","running"]
    add this song to my playlist running
["music","enqueue","azzurro",false]
    metti in coda Azzurro | add Azzurro to the queue
["music","enqueue","azzurro",true]
    play next Azzurro
["music","enqueue","vento del nord",true]
    riproduci dopo Vento del Nord
["draftReply",null]
    rispondi a questa mail | rispondi a questa email | rispondi a questa e mail
    rispondi a questo messaggio | prepara una risposta | scrivi una risposta | draft a reply
    write a reply | reply to this email | reply to this e mail | reply to this message
["summarize"]
    riassumi | summarize | riassumi questa pagina | summarize this article | fammi un riassunto
    give me a summary | give me a summary of this page
["selection","translate","inglese"]
    traduci in inglese il testo selezionato
["selection","translate","italian"]
    translate the selected text into Italian
["selection","rewrite","in modo piu formale"]
    riscrivi la selezione in modo più formale
["selection","rewrite","more formally"]
    rewrite the selection more formally
["selection","explain"]
    spiegami questo | what does this mean

["remember","Anna abita a Graz"]
    ricordati che Anna abita a Graz | ricorda che Anna abita a Graz
    tieni a mente che Anna abita a Graz | memorizza che Anna abita a Graz
    segnati che Anna abita a Graz | sappi che Anna abita a Graz
["remember","Anna lives in Graz"]
    remember that Anna lives in Graz | keep in mind that Anna lives in Graz
    don't forget that Anna lives in Graz
["forget","Anna abita a Graz"]
    dimentica che Anna abita a Graz | dimenticati che Anna abita a Graz
    scordati che Anna abita a Graz
["forget","the code of the bike"]
    forget the code of the bike | forget about the code of the bike
    forget that the code of the bike
["note","la caldaia perde"]
    annota che la caldaia perde | prendi nota che la caldaia perde | annota: la caldaia perde
    prendi nota: la caldaia perde | prendi un appunto: la caldaia perde
    fai una nota: la caldaia perde | crea una nota: la caldaia perde
["note","the boiler leaks"]
    take a note that the boiler leaks | make a note that the boiler leaks
    note that the boiler leaks | take a note: the boiler leaks | make a note: the boiler leaks
    note down: the boiler leaks
["write","ci vediamo domani"]
    digita ci vediamo domani | detta ci vediamo domani | scrivi testualmente ci vediamo domani
["write","see you tomorrow"]
    type see you tomorrow | dictate see you tomorrow | write exactly see you tomorrow
["draw","una casa"]
    disegna una casa | disegnami una casa | disegnaci una casa | fai un disegno di una casa
    fammi un disegno di una casa
["draw","a cat with a hat"]
    draw a cat with a hat | draw me a cat with a hat | sketch a cat with a hat
    make a drawing of a cat with a hat | draw a picture of a cat with a hat
["playMusic","Lucio Dalla"]
    riproduci Lucio Dalla | suona Lucio Dalla | ascolta Lucio Dalla | fammi sentire Lucio Dalla
    fammi ascoltare Lucio Dalla | voglio ascoltare Lucio Dalla
["playMusic","Jingle Bells"]
    play Jingle Bells | play me Jingle Bells
["playMusic","the song Jingle Bells"]
    play the song Jingle Bells
["agentTask","scrivi Ciao nella lettera"]
    fai tu: scrivi Ciao nella lettera | fallo tu: scrivi Ciao nella lettera
    pensaci tu: scrivi Ciao nella lettera | agente: scrivi Ciao nella lettera
["agentTask","write Hello in the letter"]
    do it for me: write Hello in the letter
["agentTask","clicca salva"]
    clicca salva
["agentTask","clicca su salva"]
    clicca su salva
["agentTask","premi il pulsante salva"]
    premi il pulsante salva
["agentTask","click save"]
    click save
["agentTask","click on save"]
    click on save
["agentTask","press the button save"]
    press the button save
["walkthrough","esportare questa foto"]
    guidami a esportare questa foto | insegnami a esportare questa foto
    insegnami come esportare questa foto
["walkthrough","exporting this photo"]
    walk me through exporting this photo | guide me through exporting this photo
["walkthrough","add a chart in Calc"]
    guide me to add a chart in Calc | teach me how to add a chart in Calc
["showMe"]
    mostrami dove si salva | mostrami come si salva | fammi vedere dove si salva
    fammi vedere come si salva | show me how to save this document
    show me where to save this document | dov'è il pulsante salva
    dove si trova il pulsante salva | dove trovo il pulsante salva | dove sta il pulsante salva
    where is the save button | where's the save button | where do I find the save button
    where can I find the save button | point to the save button | point at the save button
    come faccio a salvare qui | come faccio a salvare in questa pagina
    come si fa a salvare qui | come si fa a salvare in questa pagina | come posso salvare qui
    come posso salvare in questa pagina | how do I save this here
    how do I save this in this app | how can I save this here | how can I save this in this app
["runShortcut","luci spente"]
    esegui il comando rapido luci spente | avvia il comando rapido luci spente
    lancia il comando rapido luci spente | fai partire il comando rapido luci spente
    comando rapido luci spente
["runShortcut","lights off"]
    run the shortcut lights off
["youtubeSearch","gatti buffi"]
    cerca su youtube gatti buffi | cercami su youtube gatti buffi | trova su youtube gatti buffi
    guarda su youtube gatti buffi | metti su youtube gatti buffi
["youtubeSearch","funny cats"]
    search youtube for funny cats | youtube search funny cats | play on youtube funny cats
["switchSession","Orto"]
    lavoriamo su orto | passa al progetto orto | vai al progetto orto | apri il progetto orto
    concentrati su orto | work on orto | let's work on orto | focus on orto | open project orto
    open the project orto | switch to project orto | switch to the project orto
    go to project orto | go to the project orto
["projectStatus","Orto"]
    cosa succede in orto | a che punto siamo con orto | come va orto | what's happening in orto
    what's going on in orto
["ask","claude","sistemare i test"]
    chiedi a claude di sistemare i test | di' a claude di sistemare i test
    scrivi a claude di sistemare i test | manda a claude di sistemare i test
["ask","claude","sistema i test"]
    usa claude sistema i test | con claude sistema i test
["ask","claude","fix the tests"]
    ask claude to fix the tests | tell claude to fix the tests
["ask","codex","fix the tests"]
    fix the tests, codex
["ask","codex","sistema i test"]
    sistema i test, codex

# They only look like one, and are for a model.
["ask",null]
    play chess with me | play ping pong with the kids | play solitaire
    remember when we were in Graz | ricordi che tempo faceva a Graz
    teach me how to knit a scarf | show me how to get to the station
    fammi sentire se hai capito | guidami in un esercizio di respirazione | put on the kettle
)";

/// The same shortly after a search for files.
inline constexpr const char *commandsAfterSearch = R"(
["openResult",0]
    apri il primo | open the first | open 1 | open number 1
["openResult",1]
    apri il secondo | apri il numero 2 | open the second | open the second one | open 2
["openResult",4]
    apri il quinto | open the fifth | open 5
["openResult",-1]
    apri l'ultimo | open the last one
)";

} // namespace vebo
