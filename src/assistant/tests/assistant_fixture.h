/*
 * Builds a complete assistant over fakes and starts it anew for each test. The constructor empties
 * the data directory, puts the shared settings into a known state and calls restart(), which makes
 * new devices, hands them to the assistant and keeps plain pointers to some of them. A test then
 * moves the clock, plays the devices and reads the model. The clock, the model and the two fake
 * servers outlive a restart, so what they hold carries over.
 */
#pragma once

#include <gtest/gtest.h>

#include <QDir>

#include "assistant/assistant.h"
#include "base/vebo_files.h"
#include "model/settings.h"
#include "platform/fake/fake_audio_use.h"
#include "platform/fake/fake_calendars.h"
#include "platform/fake/fake_desktop.h"
#include "platform/fake/fake_microphone.h"
#include "platform/fake/fake_presence.h"
#include "platform/fake/memory_keychain.h"
#include "platform/fake/scripted_recognizer.h"
#include "platform/fake/silent_voice.h"
#include "testing/fake_ollama.h"
#include "testing/fake_provider.h"
#include "testing/manual_clock.h"

namespace vebo {

/// The whole assistant, with a desktop, a voice and a microphone that the test plays.
struct AssistantTest : testing::Test {
    ManualClock clock;
    AppModel model{clock};
    PetSignals pet;
    std::optional<FakeDesktop> desktop;
    // Ownership passes to the assistant's Outside in restart(), which puts a new object here each
    // time, so a copy of this pointer must not be used after a restart.
    SilentVoice *voice = nullptr;
    FakeMicrophone *microphone = nullptr;
    ScriptedRecognizer *recognizer = nullptr;
    FakeOllama modelServer;
    FakeProvider providers; ///< which refuse, unless a test has them answer
    FakeAudioUse *audioUse = nullptr;
    StealthListener::Devices stealthDevices{
        .recognizer = [] { return std::make_unique<ScriptedRecognizer>(); },
        .microphone = [] { return std::make_unique<FakeMicrophone>(); },
        .program = [](const QString &) { return std::make_unique<FakeMicrophone>(); }};
    KeyWatch *keys = nullptr;
    FakePresence *presence = nullptr;
    MusicSkill::Places music; ///< none, unless a test names them
    // Declared last and so destroyed first, while the clock, the model and the servers it was
    // built with still exist.
    std::optional<Assistant> assistant;

    AssistantTest() {
        const QDir data(VeboFiles::directory()); // which remembers the test before
        for (const QString &file : data.entryList(QDir::Files))
            QFile::remove(data.filePath(file));
        Settings::shared().setLocaleID("en-US");
        Settings::shared().setOnboarded(true);
        // The settings are shared and a test may switch spoken replies off, so they are set again
        // before each one.
        Settings::shared().setSpokenReplies(SpokenReplies::all);
        modelServer.models.clear();
        // Comes before restart(), so that whatever the new assistant asks while starting is
        // refused too.
        providers.setManners("*", {"401"});
        restart();
    }

    /// Closes Vebo and starts it anew.
    void restart() { restart(std::make_unique<MemoryKeychain>(clock)); }
    void restart(std::unique_ptr<KeychainStore> keychain) {
        // The old assistant goes first, since the next line destroys the desktop it was built on.
        assistant.reset();
        desktop.emplace();
        voice = new SilentVoice;
        microphone = new FakeMicrophone;
        recognizer = new ScriptedRecognizer;
        audioUse = new FakeAudioUse;
        keys = new KeyWatch;
        presence = new FakePresence;
        // The cast moves only the Desktop part out; what FakeDesktop adds to it stays in the
        // fixture for the test.
        assistant.emplace(clock, model, pet,
                          Outside{.desktop = std::move(static_cast<Desktop &>(*desktop)),
                                  .brains = {.keys = std::move(keychain),
                                             .modelServer = modelServer.address(),
                                             .providers = providers.address()},
                                  .speech = std::unique_ptr<SpeechVoice>(voice),
                                  .microphone = std::unique_ptr<AudioCapture>(microphone),
                                  .recognizer = std::unique_ptr<SpeechRecognizer>(recognizer),
                                  .audioUse = std::unique_ptr<AudioUse>(audioUse),
                                  .presence = std::unique_ptr<Presence>(presence),
                                  .keys = std::unique_ptr<KeyWatch>(keys),
                                  .calibration = std::make_unique<FakeMicrophone>(),
                                  .calendars = std::make_unique<FakeCalendars>(),
                                  .music = music,
                                  .stealth = stealthDevices});
    }

    /// What Vebo says to it.
    QString said(const QString &request) {
        // Emptied first, so that a line from an earlier request can't pass for this answer. An
        // empty result means that no line had come by the time handleUtterance() returned.
        voice->asked.clear();
        assistant->handleUtterance(request);
        return voice->asked.empty() ? QString() : voice->asked.back().text;
    }
};

} // namespace vebo
