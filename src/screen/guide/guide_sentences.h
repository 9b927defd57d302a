#pragma once

#include "screen/perceive/grounding.h"

/// What the guide says for a model's reply, which is `written` whole and of which `stops` places
/// can be shown. It never claims to point where it doesn't.
namespace vebo::GuideSentences {

QString answer(const QString &written, const GroundedReply &reply, qsizetype stops);
QString step(const QString &written, const GroundedReply &reply, qsizetype stops);

/// The closing words, if the model says that a walkthrough's goal is reached. A step that is about
/// a button named Done doesn't.
std::optional<QString> goalReached(const QString &written, const GroundedReply &reply);

} // namespace vebo::GuideSentences
