import QtQuick
import Vebo

// The one thing that a wing shows.
Loader {
    id: view

    required property wingContent content

    objectName: content.view
    sourceComponent: ({
        mascot: mascot,
        appIcon: appIcon,
        albumArt: albumArt,
        providerMark: providerMark,
        waveform: waveform,
        speakingWave: speakingWave,
        status: status,
        music: music,
        dust: dust,
        symbol: symbol,
        spinner: spinner
    })[content.view]

    Component {
        id: mascot
        NotchMascot {
            width: 24
            height: 24
            mood: view.content.detail || AppModel.notch.mascotMood
            visible: !AppModel.notch.petOnStage && !AppModel.notch.buddyOut
        }
    }

    Component {
        id: appIcon
        FileIcon {
            width: 24
            height: 24
            path: view.content.detail
        }
    }

    Component {
        id: albumArt
        AlbumArt {
            image: AppModel.music.nowPlayingArt
            size: 22
            corner: 6
        }
    }

    Component {
        id: providerMark
        ProviderMark {
            name: view.content.detail
            side: 16
        }
    }

    Component {
        id: waveform
        Waveform { meter: AppModel.voice.meter }
    }

    Component {
        id: speakingWave
        Waveform {}
    }

    Component {
        id: status
        StatusGlyph {
            name: view.content.detail
            color: view.content.color
            pulsing: view.content.pulsing
        }
    }

    Component {
        id: music
        Loader { source: "../music/MusicWing.qml" }
    }

    Component {
        id: dust
        AIDust {
            width: 28
            height: 14
            density: 26
        }
    }

    Component {
        id: symbol
        Symbol {
            name: view.content.detail
            size: 11
            weight: Font.DemiBold
            color: Colors.white(0.55)
        }
    }

    Component {
        id: spinner
        Spinner {}
    }
}
