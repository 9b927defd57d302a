pragma Singleton
import QtQuick
import Vebo

// Fixed texts in the user's language.
QtObject {
    function of(italian, english) { return Settings.localeID.startsWith("it") ? italian : english }
}
