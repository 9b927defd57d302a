#pragma once

#include "assistant/turns/second_question.h"

/// What of a request isn't done yet, and how a brain is asked for it.
namespace vebo {

/// As the deeds were called, and as Vebo has told of them
QString wordsOf(const DoneActions &done);

/// What the user has said and the brain has passed on, but the deeds had no use for: "every week",
/// "an hour before"
QStringList leftOut(const UserWish &wish, const DoneActions &done, const QDateTime &now);

QString questionBeforeTheEnd(const UserWish &wish, const DoneActions &done,
                             const TurnResult &answer, const QDateTime &now);

} // namespace vebo
