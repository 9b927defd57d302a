/*
 * Copies the decoder's cepstral mean when built and puts it back before an utterance, which drops
 * what live normalisation has learnt since.
 */
#include "platform/recognizer/unknown_voice.h"

#include <pocketsphinx.h>
#include <sphinxbase/cmn.h>
#include <sphinxbase/feat.h>

namespace vebo {

UnknownVoice::UnknownVoice(ps_decoder_t *decoder)
    : decoder_(decoder) {
    const cmn_t *const now = ps_get_feat(decoder)->cmn_struct;
    average_.assign(now->cmn_mean, now->cmn_mean + now->veclen);
}

void UnknownVoice::expect() {
    cmn_live_set(ps_get_feat(decoder_)->cmn_struct, average_.data());
}

} // namespace vebo
