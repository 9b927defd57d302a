/*
 * Builds the services out of the clock, the model and the parts of the outside, and shows and
 * speaks how a command went. Members come to life in the order of their declaration and not of the
 * list here, so a service that another one uses while being built has to be declared before it.
 */
#include "assistant/services.h"

namespace vebo {

// Each part of `outside` is moved into one service and can't be given to a second. The functions
// that hold `this` look up earcons and dispatch only when called, so they can be handed out before
// those exist, but mustn't be called until then.
Services::Services(Clock &clock, AppModel &model, PetSignals &pet, SkillIO &io, Outside outside)
    : clock(clock)
    , model(model)
    , desktop(std::move(outside.desktop))
    , speaker(clock, std::move(outside.speech))
    , speech(clock, model, turn, speaker,
             [this](const QString &sound, double volume) { earcons.play(sound, volume); })
    , voice(clock, std::move(outside.microphone), std::move(outside.recognizer))
    , voices(clock, model, speaker, voice, std::move(outside.calibration))
    , attention(clock, model, voice, voices, *desktop.volume, std::move(outside.audioUse),
                std::move(outside.presence))
    , brains(clock, model, std::move(outside.brains))
    , agents(clock, model, turn, speech, voice, brains, pet)
    , commands(clock, desktop, apps,
               {.show = [this](const Toast &toast) { showCommand(toast); },
                .playMusic = [this](const QString &) { dispatch.notYet(); },
                .playMix = [this](std::optional<MusicMood>) { dispatch.notYet(); }})
    , timers(io, clock, pet, [this] { earcons.play("Ring", 1); })
    , calendar(io, clock)
    , text(io, clock, desktop, apps)
    , result(io, clock, desktop, text)
    , files(io, clock, *desktop.applications)
    , weather(io, clock)
    , mac(io, desktop)
    , memory(io, clock)
    , situation(clock, model, brains, agents, desktop)
    , router(clock, model, turn, speech, brains, agents, situation, voice)
    , actions({model, speech, agents, router, attention, commands, timers, calendar, text, files,
               weather, mac, memory})
    , turns(clock, model, turn, speech, brains, actions, situation, router)
    , agentIntents(clock, model, turn, speech, voice, agents, brains, router, turns)
    , stop(model, turn, turns, speech, speaker, voice, guide, timers, agents)
    , confirmations(clock, model, turn, speech, voice, agents)
    , listening(clock, model, turn, speech, speaker, voice, voices, guide, stop,
                std::move(outside.keys))
    , followUp(clock, model, turn, speaker, voice, listening, turns, guide)
    , dispatch({clock, model, turn, speech, stop, confirmations, agents, agentIntents, brains,
                turns, timers, calendar, text, files, weather, mac, memory})
    , rules({clock, model, turn, speech, voice, guide, agents, confirmations, commands, turns,
             dispatch, text, files, attention}) {}

// A failure is marked by a sound and stays for 2600 ms, 800 longer than a success. Both are spoken
// in the same way.
void Services::showCommand(const Toast &toast) {
    if (toast.isError)
        speech.earcon("Basso");
    model.showToast(toast, toast.isError ? 2600ms : 1800ms);
    speech.speak(toast.text, SpeechKind::localConfirmation);
}

} // namespace vebo
