#pragma once

#include <span>

#include "base/text.h"
#include "platform/recognizer/sphinx_decoder.h"

namespace vebo {

/// Listens for "Hey Vebo" and nothing else, with pocketsphinx's keyword search. It takes many a
/// sentence for a call, so each is to be checked.
class NameSpotter {
public:
    /// Where somebody may have called, in samples since the start.
    struct Call {
        size_t begin = 0;
        size_t end = 0;
        bool hasCallWord = false; ///< one like "hey" is clearly heard before the name
        bool isComplete = false;  ///< enough has been heard after it to check it
    };

    /// The model is the English one for both languages. Nothing when it can't be read.
    static std::unique_ptr<NameSpotter> load(const QString &modelFolder, Language language);

    void start();
    /// Tells of a call until it is complete.
    std::optional<Call> hear(std::span<const int16_t> sound);
    /// Nothing more will come.
    std::optional<Call> end();

private:
    explicit NameSpotter(SphinxDecoder decoder)
        : decoder_(std::move(decoder)) {}

    std::optional<Call> callBefore(size_t limit);

    SphinxDecoder decoder_;
    size_t heard_ = 0;
    size_t told_ = 0; ///< the end of the last call
};

} // namespace vebo
