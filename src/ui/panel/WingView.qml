import QtQuick
import Vebo

// The one thing that a wing shows.
Loader {
    id: view

    required property wingContent content

    objectName: content.view
    sourceComponent: ({
        mascot, appIcon, albumArt, providerMark, waveform, speakingWave, status: glyph, music, dust,
        symbol, spinner
    })[content.view]

    readonly property Component mascot: NotchMascot {
        width: 24
        height: 24
        mood: view.content.detail || AppModel.notch.mascotMood
        visible: !AppModel.notch.petOnStage && !AppModel.notch.buddyOut
    }

    readonly property Component appIcon: FileIcon {
        width: 24
        height: 24
        path: view.content.detail
    }

    readonly property Component albumArt: AlbumArt {
        image: AppModel.music.nowPlayingArt
        size: 22
        corner: 6
    }

    readonly property Component providerMark: ProviderMark {
        name: view.content.detail
        side: 16
    }

    readonly property Component waveform: Waveform { meter: AppModel.voice.meter }

    readonly property Component speakingWave: Waveform {}

    readonly property Component glyph: StatusGlyph {
        name: view.content.detail
        color: view.content.color
        pulsing: view.content.pulsing
    }

    readonly property Component music: Loader { source: "../music/MusicWing.qml" }

    readonly property Component dust: AIDust {
        width: 28
        height: 14
        density: 26
    }

    readonly property Component symbol: Symbol {
        name: view.content.detail
        size: 11
        weight: Font.DemiBold
        color: Colors.white(0.55)
    }

    readonly property Component spinner: Spinner {}
}
