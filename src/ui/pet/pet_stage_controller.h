#pragma once

#include "model/notch/notch_geometry.h"
#include "ui/pet/pet_director.h"
#include "ui/pet/pet_stage_layout.h"
#include "ui/pet/pet_stage_model.h"

namespace vebo {

class AppModel;

/// Lets the pet out when something happens, keeps it out of the notch's way, and lights the ring
/// for a user who is away.
class PetStageController : public QObject {
    Q_OBJECT

public:
    /// What it asks of the desktop.
    struct Surroundings {
        std::function<NotchGeometry()> notch;
        std::function<double()> pointerX;
        std::function<milliseconds()> sinceLastInput;
        std::function<bool()> reducesMotion;
        std::function<bool()> allowsStage;
    };

    PetStageController(AppModel &model, PetSignals &events, Surroundings surroundings);

    const PetStageModel &stage() const { return stage_; }
    const NotchGeometry &geometry() const { return geometry_; }

    /// Something of the surroundings has changed, such as the screens: a scene ends.
    void relayout();

    // For the developers' preview
    void play(PetCue cue);
    void setPreviewRing(std::optional<PetRingKind> ring);
    void setCaption(std::optional<QString> caption);
    void drawOccluder() { stage_.drawsOccluder = true; }

    Q_SIGNAL void stageChanged();

private:
    void watchActivity();
    void watchHindrances();
    Task<> watchIdleness();
    void panelChanged();
    void greet();

    void handle(const PetEvent &event);
    PetContext context() const;
    PetStageLayout measure() const;
    double sideAwayFromPointer() const;
    void show(PetStageModel::Scene scene, double seat);
    void sceneEnded();
    void stop();
    void leaveStage();

    std::optional<PetRingKind> waiting() const;
    void queueCheck();
    void checkNotch();
    void makeWay(const PetStageLayout &layout);

    AppModel &model_;
    Clock &clock_;
    Surroundings surroundings_;
    NotchGeometry geometry_;
    PetStageModel stage_;
    PetDirector director_;
    std::optional<PetRingKind> previewRing_;
    milliseconds lastActivity_;
    std::optional<milliseconds> jobStarted_;
    milliseconds panelOpened_{};
    bool checkQueued_ = false;
    DelayedCall sceneEnd_;
    TaskSlot idleWatch_;
};

} // namespace vebo
