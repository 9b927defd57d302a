#pragma once

#include <memory>
#include <optional>
#include <span>

#include "base/text.h"

struct ps_decoder_s;

namespace vebo {

/// Listens for "Hey Vebo" and nothing else, with pocketsphinx's keyword search.
class NameSpotter {
public:
    /// Where a call was heard, in samples since the start.
    struct Call {
        size_t begin = 0;
        size_t end = 0;
    };

    /// The model is the English one for both languages. Nothing when it can't be read.
    static std::unique_ptr<NameSpotter> load(const QString &modelFolder, Language language);
    NameSpotter(const NameSpotter &) = delete;
    NameSpotter &operator=(const NameSpotter &) = delete;
    ~NameSpotter();

    void start();
    /// Tells of each call once, soon after its end.
    std::optional<Call> hear(std::span<const int16_t> sound);

private:
    explicit NameSpotter(ps_decoder_s *decoder)
        : decoder_(decoder) {}

    ps_decoder_s *decoder_;
    size_t told_ = 0; ///< the end of the last call
};

} // namespace vebo
