#include "language/past_tense.h"

#include <QRegularExpression>

namespace vebo {

bool tellsOfPast(const Words &said) {
    static const QRegularExpression english(
        R"(\b(?:i|we|he|she|they|it)(?: ve| have| has| s)?(?: just| already| also)? )"
        R"((?:ate|been|bought|came|did|done|drank|drove|eaten|flew|gave|gone|got|had|left|made|met|)"
        R"(paid|ran|rode|sang|saw|seen|slept|spent|spoke|swam|taken|took|was|went|were|wrote|)"
        R"([a-z]{2,}[^e\s]ed)\b)");
    static const QRegularExpression italian(
        R"(\b(?:(?:ho|abbiamo|ha|hanno)(?: gia| appena| anche)? (?!molto|tanto|tutto|quest)\w{2,})"
        R"((?:[aiu]t|[rst]t|[aeiour]s|[ln]t|st)[oaie]|)"
        R"((?:sono|siamo) (?:gia |appena )?(?:andat|arrivat|partit|passat|stat|tornat|uscit|venut)[oaie]|)"
        R"(ero|era|eravamo|erano)\b)");
    const QString words = said.normalized();
    return words.contains(english) || words.contains(italian);
}

} // namespace vebo
