/*
 * Encodes the channels as Vorbis and collects the finished Ogg pages in memory. Samples go in by
 * pieces, come back as blocks, then packets, then pages, and each step drains the one before. The
 * file is opened after the encoding, so settings that the encoder refuses leave an existing file
 * as it was.
 */
#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <string>

#include "tools/soundmaker/Sound.h"

void Sound::WriteOgg(const std::filesystem::path& file, float quality, int rate) const {
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, long(channels.size()), rate, quality) != 0)
        throw std::runtime_error(file.string() + ": the encoder refuses these settings");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, /*serialno=*/1);

    std::string bytes;
    ogg_page page;
    // A page points into the stream's own memory, which the next call on the stream may reuse, so
    // its bytes are copied at once.
    const auto addPage = [&] {
        bytes.append(reinterpret_cast<char*>(page.header), size_t(page.header_len));
        bytes.append(reinterpret_cast<char*>(page.body), size_t(page.body_len));
    };

    // 1. Three headers, on pages of their own.
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    while (ogg_stream_flush(&stream, &page)) addPage();

    // 2. The samples in pieces. An empty piece tells the encoder that the sound is over.
    for (size_t done = 0, piece = 1; piece > 0; done += piece) {
        // 10000 samples go in as 4096, 4096, 1808 and 0; that last 0 is the empty piece and also
        // ends the loop.
        piece = std::min<size_t>(4096, Length() - done);
        float** buffer = vorbis_analysis_buffer(&state, int(piece));
        for (size_t channel = 0; channel < channels.size(); ++channel) std::copy_n(channels[channel].data() + done, piece, buffer[channel]);
        vorbis_analysis_wrote(&state, int(piece));
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            // Without a packet to fill, the block goes through the bitrate manager, which hands
            // out the packets below.
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page)) addPage();
            }
        }
    }
    while (ogg_stream_flush(&stream, &page)) addPage();

    // In reverse order of the setup, because the block refers to the state and the state to the
    // info.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    std::ofstream out(file, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing first writes out what is still buffered, so the check below notices a full disk too.
    out.close();
    if (!out) throw std::runtime_error(file.string() + ": cannot be written");
}
