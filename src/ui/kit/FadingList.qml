import QtQuick
import Vebo

// Rows that fade out where the list ends.
ListView {
    id: list

    clip: true
    boundsBehavior: Flickable.StopAtBounds

    ScrollFade { view: list }
}
