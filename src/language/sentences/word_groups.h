#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include <QStringList>

#include "base/text.h"

/// The English sentences that people say to Vebo, for a recogniser that shall expect them. What a
/// sentence counts is shared out among its forms, most of it for the short ones. "<s>" and "</s>"
/// stand around it all.
namespace vebo::sentences {

/// Up to three neighbouring words with a space between them, and how often they are said.
using WordGroups = std::unordered_map<std::string, double>;

WordGroups groupsInSentences();

/// In those sentences that name a program, a project or an agent.
WordGroups groupsAroundNames(const std::vector<std::string> &names);

/// The ways to say each answer to a question that lets choose from these options, or that takes a
/// yes or a no. An option may also be called by the first words of its description.
QList<QStringList> waysToAnswer(const QStringList &options, const QStringList &descriptions = {},
                                Language language = userLanguage());

} // namespace vebo::sentences
