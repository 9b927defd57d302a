import QtQuick
import Vebo

// The files that a search found. A tap opens one.
Item {
    FadingList {
        anchors { fill: parent; bottomMargin: 8 }
        spacing: 4
        model: AppModel.everyday.fileResults

        delegate: FileRow {
            required property var modelData
            required index

            file: modelData
            onTapped: AppModel.actions?.openFile(file.path)
        }
    }
}
