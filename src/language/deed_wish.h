#pragma once

class QString;

namespace vebo {

/// Whether the user wants something done, and not only to be told or written something: "wake me at
/// six", "the train leaves at nine, see to that". Answers to such words need more than words.
bool wantsDeed(const QString &request);

} // namespace vebo
