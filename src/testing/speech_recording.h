#pragma once

#include <QString>

namespace vebo {

/// The path of a recording in which somebody says the text in English. Recognisers understand these
/// voices: "rms" is a man, "slt" a woman, "awb" a Scot.
QString speechRecording(const QString &text, const QString &voice = "rms");

} // namespace vebo
