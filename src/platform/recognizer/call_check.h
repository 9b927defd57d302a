#pragma once

#include "platform/recognizer/name_spotter.h"

namespace vebo {

/// Recognises the moment in which a call was spotted, with a vocabulary in which Vebo's name is one
/// word among many.
class CallCheck {
public:
    static std::unique_ptr<CallCheck> load(const QString &modelFolder);

    struct Result {
        bool hasName = false;     ///< the name was said there, in English
        bool hasCallWord = false; ///< one like "hey" was heard before it
        bool isOpening = false;   ///< nothing was said just before the call
        size_t end = 0;           ///< where the name ends, whatever it was taken for
    };
    /// The sound from the start on, and a little after the call.
    Result check(std::span<const int16_t> sound, const NameSpotter::Call &call);
    /// Does most of that beforehand, while the call isn't complete yet.
    void listen(std::span<const int16_t> sound, const NameSpotter::Call &call);
    void cancel() { start_.reset(); }

private:
    explicit CallCheck(SphinxDecoder decoder)
        : decoder_(std::move(decoder)) {}

    SphinxDecoder decoder_;
    std::optional<size_t> start_; ///< of what it listens to
    size_t heard_ = 0;            ///< so far
};

} // namespace vebo
