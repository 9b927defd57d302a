import QtQuick
import Vebo

// The picture of thinking.
DustStrip {
    Accessible.role: Accessible.Indicator
    Accessible.name: Words.of("Sto pensando", "Thinking")
}
