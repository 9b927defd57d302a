/*
 * Decodes a sound file with libsndfile, keeps its first channel and, where the rate isn't
 * audioRate, has libsamplerate convert the whole of it at once.
 */
#include "platform/audio_file.h"

#include <samplerate.h>
#include <sndfile.hh>

namespace vebo {

Result<AudioBuffer> readAudioFile(const QString &path) {
    SndfileHandle file(path.toLocal8Bit().constData());
    if (file.error() || file.frames() <= 0)
        return failure(Error::Code::invalid, file.strError(), path);

    std::vector<float> frames(size_t(file.frames() * file.channels()));
    // Fewer frames may come than the file announced. Without this cut the zeros left in the buffer
    // would be heard as silence at the end.
    frames.resize(size_t(file.readf(frames.data(), file.frames()) * file.channels()));
    AudioBuffer sound;
    for (size_t i = 0; i < frames.size(); i += size_t(file.channels()))
        sound.append(frames[i]);
    if (file.samplerate() == audioRate)
        return sound;

    const double ratio = double(audioRate) / file.samplerate();
    AudioBuffer resampled(qsizetype(double(sound.size()) * ratio));
    SRC_DATA data{.data_in = sound.constData(),
                  .data_out = resampled.data(),
                  .input_frames = long(sound.size()),
                  .output_frames = long(resampled.size()),
                  .src_ratio = ratio};
    if (src_simple(&data, SRC_SINC_MEDIUM_QUALITY, 1) != 0)
        return failure(Error::Code::invalid, "its sample rate can't be used", path);
    // The converter may fill less than the room it was given.
    resampled.resize(data.output_frames_gen);
    return resampled;
}

} // namespace vebo
