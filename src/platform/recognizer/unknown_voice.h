#pragma once

#include <vector>

struct ps_decoder_s;

namespace vebo {

/// pocketsphinx goes by the last voice, or the last noise. Calls come from anybody.
class UnknownVoice {
public:
    explicit UnknownVoice(ps_decoder_s *decoder); ///< that has heard nothing yet

    /// Before an utterance: the decoder knows no more of the voice than it did at first.
    void expect();

private:
    ps_decoder_s *decoder_;
    std::vector<float> average_; ///< of the voices that its model was made from
};

} // namespace vebo
