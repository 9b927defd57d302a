#pragma once

#include <QObject>

#include "assistant/services.h"

namespace vebo {

/// Connects the services and brings them to life, step by step.
class Startup : public QObject {
public:
    explicit Startup(Services &services)
        : at_(services) {}

    void run();

private:
    struct Step {
        const char *name;
        void (Startup::*take)();
    };
    static const Step steps[];

    void permissions();
    void speech();
    void applications();
    void timers();
    void attention();
    void brains();
    void memory();
    void agents();
    void keys();
    void listening();

    void updateHints();

    Services &at_;
};

} // namespace vebo
