// Has the functions of Vosk's library, and understands "one two three …", one for each sound.
// A model for it is a folder with a file "complete"; a word in that stands for "one".

#include <cstdlib>
#include <fstream>
#include <string>
#include <vector>

namespace {

constexpr int pauseLength = 16000 / 2;
constexpr size_t delay = 16000 * 3 / 10; ///< what was heard last isn't decoded yet

std::string words[] = {"one", "two", "three", "four", "five", "six"};

struct Recognizer {
    int next = 0; ///< of the words
    int silence = pauseLength;
    std::vector<short> undecoded;
    std::string heard; ///< since the last pause
    std::string answer;

    /// All but so many samples; or up to a pause, which it tells.
    bool decode(size_t rest) {
        size_t done = 0;
        bool isPause = false;
        while (!isPause && done + rest < undecoded.size()) {
            if (std::abs(undecoded[done++]) < 1000) {
                isPause = ++silence == pauseLength && !heard.empty();
                continue;
            }
            if (silence > 1000)
                heard += (heard.empty() ? "" : " ") + words[next++ % 6];
            silence = 0;
        }
        undecoded.erase(undecoded.begin(), undecoded.begin() + long(done));
        return isPause;
    }
    const char *give(const std::string &key) {
        answer = "{\"" + key + "\": \"" + heard + "\"";
        if (key == "text" && !heard.empty())
            answer += R"(, "result": [{"conf": 0.8, "word": "x"}, {"conf": 0.0, "word": "y"}])";
        answer += "}";
        return answer.c_str();
    }
    const char *end() {
        give("text");
        heard.clear();
        return answer.c_str();
    }
};

Recognizer &of(void *recognizer) {
    return *static_cast<Recognizer *>(recognizer);
}

} // namespace

extern "C" {

void vosk_set_log_level(int) {}

void *vosk_model_new(const char *folder) {
    std::ifstream file(std::string(folder) + "/complete");
    if (!file)
        return nullptr;
    if (std::string first; file >> first)
        words[0] = first;
    return new int;
}

void *vosk_recognizer_new(void *, float rate) {
    return rate == 16000 ? new Recognizer : nullptr;
}

void vosk_recognizer_free(void *recognizer) {
    delete &of(recognizer);
}

void vosk_recognizer_set_words(void *, int) {}

int vosk_recognizer_accept_waveform_s(void *recognizer, const short *data, int length) {
    Recognizer &self = of(recognizer);
    self.undecoded.insert(self.undecoded.end(), data, data + length);
    return self.decode(delay);
}

const char *vosk_recognizer_result(void *recognizer) {
    return of(recognizer).end();
}

const char *vosk_recognizer_partial_result(void *recognizer) {
    return of(recognizer).give("partial");
}

const char *vosk_recognizer_final_result(void *recognizer) {
    Recognizer &self = of(recognizer);
    while (self.decode(0)) // what follows a pause belongs to the same answer here
        ;
    self.end();
    self.next = 0;
    self.silence = pauseLength;
    return self.answer.c_str();
}

/// The sound that isn't decoded yet stays, and comes before the next.
void vosk_recognizer_reset(void *recognizer) {
    Recognizer &self = of(recognizer);
    self.heard.clear();
    self.next = 0;
    self.silence = pauseLength;
}
}
