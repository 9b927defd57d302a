#pragma once

#include <QStringList>

namespace vebo {

class Sight;

/// What a model that looks at the screen is told, in the user's language.
namespace GuidePrompts {

// System prompts
QString showMe(const Sight &sight);
QString walkthrough(const Sight &sight);
QString demo();

/// Follows a request for which the user has circled something.
QString strokeNote();
/// The request of a walkthrough, after these steps.
QString nextStep(const QString &goal, const QStringList &steps);

} // namespace GuidePrompts

} // namespace vebo
