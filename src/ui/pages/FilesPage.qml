import QtQuick
import Vebo

// The files that a search found. A tap opens one.
Item {
    id: page

    required property AppModel model

    FilesViewModel {
        id: view
        model: page.model
    }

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

            model: page.model
            file: modelData
            onTapped: view.open(index)
        }
    }

    ScrollFade { view: files }
}
