#pragma once

#include <QQuickWindow>

#include "model/app_model.h"
#include "model/values/now_playing.h"
#include "ui/pet/pet_cue.h"
#include "ui/pet/pet_ring.h"

namespace vebo {

class PetStageController;
class PetStageWindow;

/// Plays the pet without waiting for events: VEBO_PET_SCENE is "all", "rings", "presence" or names
/// of scenes, such as "weave,bloom". With VEBO_SNAPSHOT_DIR it saves ten frames a second, and the
/// program ends with it.
class PetPreview {
public:
    static bool isWanted() { return qEnvironmentVariableIsSet("VEBO_PET_SCENE"); }

    PetPreview(AppModel &model, PetStageController &pet, PetStageWindow &stage,
               QQuickWindow &notch);

private:
    Task<> run(QStringList wishes);
    Task<> playScenes(QList<PetSceneKind> scenes);
    Task<> playMusic();
    Task<> playRings();
    Task<> playPresence();

    Task<> preview(PetSceneKind kind, QString name, QString caption);
    Task<> showRing(PetRingKind kind, QString name, QString caption);
    /// Films for as long as a scene plays.
    Task<> watch(QString name);
    Task<> film(QString name, int frames);
    void save(const QString &name, int frame);

    AppModel &model_;
    Clock &clock_;
    PetStageController &pet_;
    PetStageWindow &stage_;
    QQuickWindow &notch_;
    const bool isCapturing_;
    const NowPlaying track_;
    TaskSlot running_;
};

} // namespace vebo
