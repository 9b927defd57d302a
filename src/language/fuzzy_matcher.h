#pragma once

#include <QStringView>

/// How well spoken words name something: recognition drops accents and spaces, and people say only
/// part of a name. Ratings go from 0 to 1; each caller picks the best one above its own threshold.
namespace vebo::FuzzyMatcher {

/// 1 for equal texts, less for every character to insert, delete or replace; 0 when one is empty.
double similarity(QStringView a, QStringView b);

/// How well `query`, which the user said, names `candidate`. The order matters: "code" names
/// "Visual Studio Code", but not the other way round.
double score(QStringView query, QStringView candidate);

} // namespace vebo::FuzzyMatcher
