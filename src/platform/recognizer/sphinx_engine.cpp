#include "platform/recognizer/speech_engine.h"

#include <algorithm>
#include <malloc.h>
#include <QString>
#include <vector>

#include "language/sentences/word_groups.h"
#include "language/text_normalizer.h"
#include "language/wake_word_matcher.h"
#include "platform/recognizer/paused_text.h"
#include "platform/recognizer/pronunciation.h"
#include "platform/recognizer/sphinx_decoder.h"

namespace vebo {

namespace {

/// How much of what is said to Vebo is expected to be like the sentences that it knows.
constexpr float shareOfCommands = 0.3F;

/// The same for free speech, and the words of the hints that the dictionary lacks.
constexpr float shareOfNewWords = 0.002F;

/// A second of speech tells how a voice sounds through this microphone. It is waited for no longer
/// than the second figure, in samples.
constexpr int framesOfAVoice = 100;
constexpr size_t longestOpening = audioRate * 5;

PhraseModel commandModel(const std::vector<std::string> &names) {
    constexpr double weight = 2; // of a sentence, against the model's doubt
    PhraseModel model;
    model.add(sentences::groupsInSentences(), weight);
    model.add(sentences::groupsAroundNames(names), weight);
    return model;
}

/// pocketsphinx with its model for English. What people say to Vebo is mixed into its idea of
/// English, and the names in the hints are added to its dictionary.
class SphinxEngine : public SpeechEngine {
public:
    SphinxEngine(SphinxDecoder decoder, Speech speech)
        : decoder_(std::move(decoder))
        , speech_(speech)
        , text_(speech) {}

    void setHints(const QStringList &hints) override {
        end();
        std::vector<std::string> names;
        for (const QString &hint : hints)
            if (const QString name = TextNormalizer::normalize(hint);
                !name.isEmpty() && !WakeWordMatcher::match(name))
                names.push_back(name.toStdString());
        if (speech_ == Speech::commands) {
            expectCommands(names);
            malloc_trim(0); // counting the words takes a lot, and is rarely done again
        } else {
            expectWords(names);
        }
    }

    void start(NamePlace /*namePlace*/, const QList<QStringList> & /*answers*/) override {
        if (isHearing_)
            ps_end_utt(decoder_);
        decoder_.forgetVoice();
        opening_.clear();
        knowsVoice_ = false;
        ps_start_utt(decoder_);
        isHearing_ = true;
        text_.clear();
        wasInSpeech_ = false;
    }

    void hear(std::span<const int16_t> sound) override {
        if (!isHearing_)
            return;
        ps_process_raw(decoder_, sound.data(), sound.size(), false, false);
        if (!knowsVoice_) {
            opening_.insert(opening_.end(), sound.begin(), sound.end());
            if (ps_get_n_frames(decoder_) >= framesOfAVoice || opening_.size() > longestOpening)
                getUsedToVoice();
        }
        const bool isInSpeech = ps_get_in_speech(decoder_);
        if (std::exchange(wasInSpeech_, isInSpeech) && !isInSpeech && speech_ == Speech::free) {
            endSentence();
            ps_start_utt(decoder_);
            return;
        }
        text_.update(QString::fromUtf8(ps_get_hyp(decoder_, nullptr)));
    }

    void end() override {
        if (!std::exchange(isHearing_, false))
            return;
        endSentence();
        text_.end();
    }

    Transcript transcript() override { return text_.transcript(); }

private:
    void expectCommands(const std::vector<std::string> &names) {
        const PhraseModel commands = commandModel(names);
        for (const std::string &word : commands.words())
            learnWord(word);
        decoder_.expect(commands, shareOfCommands);
    }

    /// In a conversation the hints change with each sentence.
    void expectWords(const std::vector<std::string> &names) {
        bool hasLearned = false;
        for (const std::string &name : names)
            for (const QString &word : QString::fromStdString(name).split(' '))
                if (learnWord(word.toStdString())) {
                    newWords_.add(word.toStdString());
                    hasLearned = true;
                }
        if (hasLearned)
            decoder_.expect(newWords_, shareOfNewWords);
        else if (!ps_get_search(decoder_))
            decoder_.expectEnglish();
    }

    /// False when it was known, or can't be pronounced. Vebo's own name would be heard in much.
    bool learnWord(const std::string &word) {
        return !WakeWordMatcher::match(QString::fromStdString(word)) && !decoder_.knowsWord(word) &&
               decoder_.learnWord(word, pronunciation(word));
    }

    /// What was said first is heard again: that leaves a fifth fewer words wrong.
    void getUsedToVoice() {
        knowsVoice_ = true;
        ps_end_utt(decoder_);
        ps_start_utt(decoder_);
        ps_process_raw(decoder_, opening_.data(), opening_.size(), false, false);
        opening_.clear();
    }

    void endSentence() {
        if (!knowsVoice_)
            getUsedToVoice();
        ps_end_utt(decoder_);
        const QString text = QString::fromUtf8(ps_get_hyp(decoder_, nullptr));
        text_.pause(text, text.isEmpty() ? QList<double>() : confidences());
    }

    QList<double> confidences() const {
        QList<double> result;
        for (const SphinxDecoder::Word &word : decoder_.words())
            result.append(std::min(1., word.probability)); // which is rounded up
        return result;
    }

    SphinxDecoder decoder_;
    Speech speech_;
    PhraseModel newWords_;

    bool isHearing_ = false;
    bool wasInSpeech_ = false;
    std::vector<int16_t> opening_; ///< the sound until it is used to the voice
    bool knowsVoice_ = false;
    PausedText text_;
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::sphinx(const QString &model, Speech speech) {
    auto decoder = SphinxDecoder::loadWithWords(model, SphinxDecoder::Silence::removed);
    return decoder ? std::make_unique<SphinxEngine>(*std::move(decoder), speech) : nullptr;
}

} // namespace vebo
