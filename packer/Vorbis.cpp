/*
 * Encodes stereo samples as Vorbis in an Ogg stream, all in memory. Samples go into the encoder in
 * steps, blocks come out when it has enough, their packets go into the stream, and writePages
 * appends finished pages to the result.
 */
#include "packer/Vorbis.h"

#include "engine/base/Error.h"

#include <vorbis/vorbisenc.h>

namespace packer {

engine::Bytes encodeVorbis(const StereoSound& sound) {
    constexpr float quality = 0.2f; // less than 0.8 MB a minute
    vorbis_info info;
    vorbis_info_init(&info);
    if (vorbis_encode_init_vbr(&info, 2, sampleRate, quality) != 0)
        throw engine::Error("vorbis doesn't start");
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1); // the same number each time, so that the same music is the same file

    engine::Bytes file;
    // `next` decides when a page is done: pageout gives only pages that are full enough, flush
    // also gives a partly filled one.
    auto writePages = [&](auto next) {
        for (ogg_page page; next(&stream, &page);) {
            file.insert(file.end(), page.header, page.header + page.header_len);
            file.insert(file.end(), page.body, page.body + page.body_len);
        }
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (auto& header : headers) ogg_stream_packetin(&stream, &header);
    // The three headers must come first, and the sound has to begin on a new page; hence flush.
    writePages(ogg_stream_flush);

    constexpr size_t step = 4096;
    // The count starts at 1 only to enter the loop. 10000 samples go in as 4096, 4096, 1808 and 0,
    // and the 0 ends both stream and loop. `right` must be at least as long as `left`.
    for (size_t at = 0, count = 1; count; at += count) {
        count = std::min(step, sound.left.size() - at);
        float** channels = vorbis_analysis_buffer(&state, int(step));
        std::copy_n(sound.left.begin() + ptrdiff_t(at), count, channels[0]);
        std::copy_n(sound.right.begin() + ptrdiff_t(at), count, channels[1]);
        vorbis_analysis_wrote(&state, int(count)); // 0: that was all
        // One step may complete no block or several.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                writePages(ogg_stream_pageout);
            }
        }
    }
    writePages(ogg_stream_flush);

    // The state refers to `info` and the block to the state, so they are cleared in this order.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

}
