/*
 * Declares the object that wires the services together; it keeps references, so the services and
 * the conversation must outlive it.
 */
#pragma once

#include <QObject>

#include "base/clock.h"

namespace vebo {

struct Conversation;
struct Services;

/// Connects the services and brings them to life, step by step.
class Startup : public QObject {
public:
    Startup(Services &services, Conversation &conversation)
        : services_(services)
        , conversation_(conversation) {}

    // Meant to run once: a second call would connect the signals again, and their handlers would
    // run twice.
    void run();

private:
    void permissions();
    void settings();
    void speech();
    void applications();
    void screenText();
    void music();
    void guide();
    void microphone();
    void matters();
    void stealth();
    void agents();
    void phone();
    void brains();
    void mornings();
    void memory();
    void listening();

    void updateHints(const QStringList &options = {});

    Services &services_;
    Conversation &conversation_;
    DelayedCall tidying_;
    // Kept as a member so that several failures to save in one go end in a single notice.
    DelayedCall notSavedNotice_;
};

} // namespace vebo
