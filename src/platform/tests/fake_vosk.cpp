// Has the functions of Vosk's library, and understands "one two three …", one for each sound.
// A model for it is a folder with a file "complete"; a word in that stands for "one".

#include <cstdlib>
#include <fstream>
#include <string>

namespace {

constexpr int pauseLength = 16000 / 2;

std::string words[] = {"one", "two", "three", "four", "five", "six"};

struct Recognizer {
    int next = 0; ///< of the words
    int silence = pauseLength;
    std::string heard; ///< since the last pause
    std::string answer;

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
    for (int i = 0; i < length; ++i) {
        if (std::abs(data[i]) < 1000) {
            if (++self.silence == pauseLength && !self.heard.empty())
                return 1;
            continue;
        }
        if (self.silence > 1000)
            self.heard += (self.heard.empty() ? "" : " ") + words[self.next++ % 6];
        self.silence = 0;
    }
    return 0;
}

const char *vosk_recognizer_result(void *recognizer) {
    return of(recognizer).end();
}

const char *vosk_recognizer_partial_result(void *recognizer) {
    return of(recognizer).give("partial");
}

const char *vosk_recognizer_final_result(void *recognizer) {
    return of(recognizer).end();
}

void vosk_recognizer_reset(void *recognizer) {
    of(recognizer) = {};
}
}
