/*
 * Encodes a two-channel sound as an Ogg Vorbis file. A first pass over both channels finds the
 * loudest sample, which sets the scale for all others. The samples then go in chunks to the Vorbis
 * encoder, its packets into an Ogg stream, and the finished pages of that stream to the file.
 */
#include "Sound.h"

#include <vorbis/vorbisenc.h>

#include <cmath>
#include <filesystem>
#include <fstream>

namespace sound {

bool save(const std::string& path, Sound sound, float peak) {
    // Not zero, so that silence doesn't divide by zero below; it stays silent.
    float loudest = 1e-6f;
    for (const auto* side : {&sound.left, &sound.right})
        for (float s : *side)
            loudest = std::max(loudest, std::abs(s));
    std::filesystem::create_directories(std::filesystem::path(path).parent_path());
    std::ofstream out(path, std::ios::binary);

    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, RATE, 0.3f)) return false;
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);

    ogg_page page;
    // A page only points into the stream's memory, so it must be written before the next page is
    // fetched.
    auto write = [&] {
        out.write(reinterpret_cast<char*>(page.header), page.header_len);
        out.write(reinterpret_cast<char*>(page.body), page.body_len);
    };
    ogg_packet heads[3];
    vorbis_analysis_headerout(&state, &comment, &heads[0], &heads[1], &heads[2]);
    for (auto& head : heads)
        ogg_stream_packetin(&stream, &head);
    // Flushing ends the page even if it isn't full, since Vorbis wants the sound to begin on a
    // page of its own.
    while (ogg_stream_flush(&stream, &page))
        write();

    // Runs once more after the last sample, with a count of 0: 2500 samples go as 1024, 1024, 452
    // and 0.
    for (size_t at = 0, count = 1; count; at += count) {
        count = std::min<size_t>(1024, sound.left.size() - at);
        float** buffer = vorbis_analysis_buffer(&state, 1024);
        for (size_t i = 0; i < count; ++i) {
            buffer[0][i] = sound.left[at + i] * peak / loudest;
            buffer[1][i] = sound.right[at + i] * peak / loudest;
        }
        vorbis_analysis_wrote(&state, static_cast<int>(count));  // none: the end
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                while (ogg_stream_pageout(&stream, &page))
                    write();
            }
        }
    }
    // Pageout hands over only pages that are full enough; this gets the rest.
    while (ogg_stream_flush(&stream, &page))
        write();
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    // An open that failed has left its mark on the stream, so it is reported here too.
    return out.good();
}

}  // namespace sound
