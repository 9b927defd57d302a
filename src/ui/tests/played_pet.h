/*
 * Puts a PetStageController on a hand-moved clock and lets plain variables stand for its
 * surroundings, so a test sets a variable, sends an event or passes time and then looks at the
 * pet.
 */
#pragma once

#include "model/app_model.h"
#include "testing/manual_clock.h"
#include "ui/pet/pet_stage_controller.h"

namespace vebo {

/// The pet in surroundings that say what the test has put into them.
struct PlayedPet {
    ManualClock clock;
    AppModel model{clock};
    PetSignals events;
    QRectF screen{0, 0, 1440, 900};
    double pointerX = 0;
    milliseconds sinceLastInput = 0ms;
    bool reducesMotion = false, allowsStage = true;
    // Comes last because it is built from the members above. Its callbacks read them through this
    // at call time, so the struct must stay where it was made.
    PetStageController pet{model,
                           events,
                           {.notch = [this] { return NotchGeometry::on(screen); },
                            .pointerX = [this] { return pointerX; },
                            .sinceLastInput = [this] { return sinceLastInput; },
                            .reducesMotion = [this] { return reducesMotion; },
                            .allowsStage = [this] { return allowsStage; }}};

    void pass(milliseconds time = 0ms) {
        // Events already waiting run at the old time, and those the advance causes run before the
        // caller looks.
        QCoreApplication::processEvents();
        clock.advance(time);
        QCoreApplication::processEvents();
    }
    void send(PetEventKind kind, const QString &tool = {}) {
        events.send({kind, tool});
        pass();
    }
};

} // namespace vebo
