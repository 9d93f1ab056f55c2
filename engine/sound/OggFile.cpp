#include "engine/sound/OggFile.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

OggFile::OggFile(std::string_view bytes) : bytes(bytes) {
    const ov_callbacks fromMemory{
        .read_func = [](void* to, size_t size, size_t count, void* source) -> size_t {
            OggFile& self = *static_cast<OggFile*>(source);
            const size_t length = std::min(size * count, self.bytes.size() - self.place);
            std::memcpy(to, self.bytes.data() + self.place, length);
            self.place += length;
            return size ? length / size : 0;
        },
        .seek_func =
            [](void* source, ogg_int64_t offset, int from) {
                OggFile& self = *static_cast<OggFile*>(source);
                const size_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? self.place : self.bytes.size();
                const ogg_int64_t target = ogg_int64_t(start) + offset;
                if (target < 0 || target > ogg_int64_t(self.bytes.size())) return -1;
                self.place = size_t(target);
                return 0;
            },
        .close_func = nullptr,
        .tell_func = [](void* self) { return long(static_cast<OggFile*>(self)->place); },
    };
    if (ov_open_callbacks(this, &file, nullptr, 0, fromMemory) != 0) throw std::runtime_error("no OGG Vorbis sound");
    const int channels = ov_info(&file, -1)->channels;
    if (channels == 1 || channels == 2) return;
    ov_clear(&file);
    throw std::runtime_error("expected one or two channels, not " + std::to_string(channels));
}

std::vector<int16_t> OggFile::Read(size_t count) {
    std::vector<int16_t> samples(count);
    size_t done = 0;
    for (int section = 0; done < count;) {
        const long length = ov_read(&file, reinterpret_cast<char*>(samples.data() + done), int((count - done) * 2), /*bigendianp=*/0,
                                    /*word=*/2, /*sgned=*/1, &section);
        if (length < 0) throw std::runtime_error("damaged after " + std::to_string(ov_time_tell(&file)) + " seconds");
        if (length == 0) break;
        done += size_t(length) / 2;
    }
    samples.resize(done);
    return samples;
}

AudioClip::Samples OggFile::Unpack() {
    // A damaged file may claim any length, so no more than this is unpacked: four minutes at 44.1 kHz.
    const auto expected = size_t(std::clamp<ogg_int64_t>(ov_pcm_total(&file, -1), 0, 10 << 20));
    AudioClip::Samples samples{.channels = Channels(), .rate = Rate()};
    samples.values = Read(expected * size_t(samples.channels));
    return samples;
}
