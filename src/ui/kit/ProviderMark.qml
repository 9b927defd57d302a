import QtQuick
import Vebo

// The sign of an agent or chat application.
Symbol {
    property double side // of the square that it stands in

    size: 0.8 * side
    weight: Font.DemiBold
}
