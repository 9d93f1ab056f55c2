#include "engine/sound/AudioStream.h"

#include "engine/device/Log.h"

#include <AL/al.h>

AudioStream::AudioStream(const Shared<AudioClip>& clip, double seconds, unsigned source)
    : clip(clip), file(clip->Packed()), source(source) {
    alGenBuffers(pieces, buffers);
    free.assign(buffers, buffers + pieces);
    if (seconds > 0) file.Seek(seconds);
}

AudioStream::~AudioStream() {
    alSourceStop(source);
    alSourcei(source, AL_BUFFER, 0);
    alDeleteBuffers(pieces, buffers);
}

void AudioStream::Feed(bool loop) {
    // 1. Take back the buffers that have been heard.
    ALint heard = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; --heard) alSourceUnqueueBuffers(source, 1, &free.emplace_back());

    // 2. Fill them with the next pieces.
    const int channels = file.Channels(), rate = file.Rate();
    for (int i = 0; i < piecesPerFrame && !free.empty() && !unpacked; ++i) {
        std::vector<int16_t> samples;
        try {
            samples = file.Read(size_t(rate / 10 * channels));
        } catch (const std::exception& error) {
            Log::Error("Sound '" + clip->name + "': " + error.what());
            loop = false;  // otherwise it would repeat the part before the damage for ever
        }
        if (samples.empty()) {
            unpacked = !loop;
            if (loop) file.Seek(0);
            continue;
        }
        alBufferData(free.back(), channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(), int(samples.size() * 2), rate);
        alSourceQueueBuffers(source, 1, &free.back());
        free.pop_back();
    }

    // 3. Start the source. It also stops when a frame takes longer than all its pieces.
    ALint state = 0, waiting = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    alGetSourcei(source, AL_BUFFERS_QUEUED, &waiting);
    if (waiting > 0 && state != AL_PLAYING && state != AL_PAUSED) alSourcePlay(source);
}
