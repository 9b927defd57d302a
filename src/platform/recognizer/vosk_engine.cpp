#include "platform/recognizer/speech_engine.h"

#include <dlfcn.h>
#include <malloc.h>
#include <QJsonArray>
#include <QJsonDocument>
#include <QString>

#include "platform/recognizer/paused_text.h"

namespace vebo {

namespace {

// A recogniser keeps what it has worked out about the words that may be said, and grows with all
// that it hears. A new one takes its time, so it is made in a pause where there is one.
constexpr size_t muchSound = audioRate * 60;
constexpr size_t tooMuchSound = audioRate * 60 * 2;

// It brings a fast BLAS of its own, and would use the slow one that pocketsphinx is linked to.
#if __has_feature(address_sanitizer)
constexpr int ownSymbolsFirst = 0; // not supported there
#else
constexpr int ownSymbolsFirst = RTLD_DEEPBIND;
#endif

/// What one recogniser has freed is for the next, which soon needs as much. Otherwise memory would
/// go up and down by a third, and in each round a little higher.
void keepMemory() {
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
}

/// The functions of the library, by their names there.
struct Library {
    void (*vosk_set_log_level)(int level);
    void *(*vosk_model_new)(const char *folder);
    void *(*vosk_recognizer_new)(void *model, float rate);
    void (*vosk_recognizer_free)(void *recognizer);
    void (*vosk_recognizer_set_words)(void *recognizer, int wanted);
    int (*vosk_recognizer_accept_waveform_s)(void *recognizer, const short *data, int length);
    const char *(*vosk_recognizer_result)(void *recognizer);
    const char *(*vosk_recognizer_partial_result)(void *recognizer);
    const char *(*vosk_recognizer_final_result)(void *recognizer);

    bool load(const QString &path) {
        void *const library = dlopen(path.toLocal8Bit().constData(), RTLD_NOW | ownSymbolsFirst);
        if (!library)
            return false;
#define FIND(name) (name = reinterpret_cast<decltype(name)>(dlsym(library, #name)))
        return FIND(vosk_set_log_level) && FIND(vosk_model_new) && FIND(vosk_recognizer_new) &&
               FIND(vosk_recognizer_free) && FIND(vosk_recognizer_set_words) &&
               FIND(vosk_recognizer_accept_waveform_s) && FIND(vosk_recognizer_result) &&
               FIND(vosk_recognizer_partial_result) && FIND(vosk_recognizer_final_result);
#undef FIND
    }
};

/// Vosk, whose library and models ./run fetches. It understands many languages.
class VoskEngine : public SpeechEngine {
public:
    static std::unique_ptr<SpeechEngine> load(const QString &path, const QString &modelFolder,
                                              Speech speech) {
        keepMemory();
        auto library = std::make_unique<Library>();
        if (!library->load(path))
            return nullptr;
        library->vosk_set_log_level(-1);
        void *const model = library->vosk_model_new(modelFolder.toLocal8Bit().constData());
        if (!model)
            return nullptr;
        std::unique_ptr<VoskEngine> engine(new VoskEngine(std::move(library), model, speech));
        engine->makeRecognizer();
        return engine->recognizer_ ? std::move(engine) : nullptr;
    }

    ~VoskEngine() override {
        if (recognizer_)
            library_->vosk_recognizer_free(recognizer_);
    }

    void setHints(const QStringList &) override {} ///< its dictionary is fixed
    void start(NamePlace /*namePlace*/, const QList<QStringList> & /*answers*/) override {
        // Resetting it would keep the last sound, which it hasn't decoded yet, for what comes next.
        library_->vosk_recognizer_final_result(recognizer_);
        if (heard_ > tooMuchSound)
            renewRecognizer();
        text_.clear();
    }

    void hear(std::span<const int16_t> sound) override {
        heard_ += sound.size();
        const bool isPause = library_->vosk_recognizer_accept_waveform_s(recognizer_, sound.data(),
                                                                         int(sound.size())) > 0;
        if (isPause) {
            keep(library_->vosk_recognizer_result(recognizer_));
        } else {
            const QByteArray partial = library_->vosk_recognizer_partial_result(recognizer_);
            text_.update(QJsonDocument::fromJson(partial)["partial"].toString());
        }
    }

    void end() override {
        keep(library_->vosk_recognizer_final_result(recognizer_));
        text_.end();
    }

    Transcript transcript() override { return text_.transcript(); }
    void rest() override {
        if (heard_ > muchSound)
            renewRecognizer();
    }

    VoskEngine(std::unique_ptr<Library> library, void *model, Speech speech)
        : library_(std::move(library))
        , model_(model)
        , text_(speech) {}

    void makeRecognizer() {
        recognizer_ = library_->vosk_recognizer_new(model_, audioRate);
        if (!recognizer_)
            return;
        library_->vosk_recognizer_set_words(recognizer_, 1);
        // The first sound takes it a second longer than all others, whatever it is.
        const std::vector<int16_t> silence(audioRate);
        library_->vosk_recognizer_accept_waveform_s(recognizer_, silence.data(),
                                                    int(silence.size()));
        library_->vosk_recognizer_final_result(recognizer_);
        heard_ = 0;
    }

    void renewRecognizer() {
        library_->vosk_recognizer_free(recognizer_);
        makeRecognizer();
    }

    void keep(const char *result) {
        const QJsonDocument json = QJsonDocument::fromJson(result);
        QList<double> confidences;
        for (const QJsonValue &word : json["result"].toArray())
            if (const double confidence = word["conf"].toDouble(); confidence > 0)
                confidences.append(confidence);
        text_.pause(json["text"].toString(), confidences);
    }

    std::unique_ptr<Library> library_;
    void *model_;
    void *recognizer_ = nullptr;
    size_t heard_ = 0; ///< by this recogniser
    PausedText text_;
};

} // namespace

std::unique_ptr<SpeechEngine> SpeechEngine::vosk(const QString &library, const QString &model,
                                                 Speech speech) {
    return VoskEngine::load(library, model, speech);
}

} // namespace vebo
