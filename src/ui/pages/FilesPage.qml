import QtQuick
import Vebo

// The files that a search found. A tap opens one.
Item {
    FilesViewModel { id: view }

    ListView {
        id: files
        anchors { fill: parent; bottomMargin: 8 }
        clip: true
        boundsBehavior: Flickable.StopAtBounds
        spacing: 4
        model: view.files

        delegate: FileRow {
            required property var modelData
            required index

            file: modelData
            onTapped: view.open(index)
        }
    }

    ScrollFade { view: files }
}
