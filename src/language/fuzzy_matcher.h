#pragma once

#include <QStringMatcher>
#include <QVarLengthArray>

#include "language/edit_distance.h"

/// How well spoken words name something: recognition drops accents and spaces, and people say only
/// part of a name. Ratings go from 0 to 1; each caller picks the best one above its own threshold.
namespace vebo::FuzzyMatcher {

/// 1 for equal texts, less for every character to insert, delete or replace; 0 when one is empty.
double similarity(QStringView a, QStringView b);

/// How well `query`, which the user said, names `candidate`. The order matters: "code" names
/// "Visual Studio Code", but not the other way round.
double score(QStringView query, QStringView candidate);

/// A name in the forms that are compared.
struct Name {
    explicit Name(QStringView text);

    QString normalized;
    QString compact;
    QVarLengthArray<QStringView, 8> words; ///< of `normalized`
};

/// Gives the same scores for many candidates, but prepares the query only once.
class Query {
public:
    explicit Query(QStringView spoken)
        : name_(spoken)
        , distance_(name_.compact)
        , finder_(name_.compact) {}

    double score(const Name &candidate) const;
    double score(QStringView candidate) const { return score(Name(candidate)); }

private:
    bool namesWordsOf(const Name &candidate) const;
    bool isInsideAWordOf(const Name &candidate) const;

    Name name_;
    EditDistance distance_;
    QStringMatcher finder_;
};

} // namespace vebo::FuzzyMatcher
