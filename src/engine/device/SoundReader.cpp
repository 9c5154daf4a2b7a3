/*
 * Gives out a clip as stereo float frames at 44,100 a second. SoundReader::open() tries the clip
 * as Ogg Vorbis first, and where the rate fits, the frames are decoded while they are read.
 * Otherwise the whole sound is converted through SDL, stored in clip.decoded and read from memory,
 * and later opens go straight there. Each reader keeps its own place, so one clip can play several
 * times at once. FasterReader wraps another reader and blends neighbouring frames to change the
 * speed.
 */
#include "engine/device/SoundReader.h"

#include "engine/base/Log.h"
#include "engine/base/Maths.h"

#include <SDL2/SDL.h>
#include <vorbis/vorbisfile.h>

namespace engine {

namespace {

using Frames = std::vector<SoundFrame>;

// Shares the converted frames and owns only its place in them. Both read() and seek() keep at_
// within the size, so that the subtraction in read() can't wrap around; at the end it gives 0.
class KeptReader : public SoundReader {
public:
    explicit KeptReader(std::shared_ptr<const Frames> sound) : sound_(std::move(sound)) {}

    size_t read(std::span<SoundFrame> frames) override {
        size_t count = std::min(frames.size(), sound_->size() - at_);
        std::copy_n(sound_->begin() + ptrdiff_t(at_), count, frames.begin());
        at_ += count;
        return count;
    }
    void seek(size_t frame) override { at_ = std::min(frame, sound_->size()); }

private:
    std::shared_ptr<const Frames> sound_;
    size_t at_ = 0;
};

// Decodes from bytes in memory, which vorbisfile reaches through the static callbacks below. It
// has been given `this` as its source, so the object must stay at its address and can't be copied.
class VorbisReader : public SoundReader {
public:
    explicit VorbisReader(std::shared_ptr<const Bytes> bytes) : bytes_(std::move(bytes)) {
        // The callbacks come in the order read, seek, close, tell. Close is null because bytes_
        // owns the memory. Only a successful open is cleared in the destructor.
        isOpen_ = ov_open_callbacks(this, &file_, nullptr, 0, {readBytes, seek, nullptr, tell}) == 0;
    }
    ~VorbisReader() override {
        if (isOpen_) ov_clear(&file_);
    }
    VorbisReader(const VorbisReader&) = delete;

    int ownRate() { return isOpen_ ? int(ov_info(&file_, 0)->rate) : 0; } // 0: damaged

    size_t read(std::span<SoundFrame> frames) override {
        for (size_t done = 0; done < frames.size();) {
            float** channels = nullptr;
            // It may give fewer frames than asked for, so the loop goes on until the span is full.
            // Zero is the end and other negative values are errors; both end the reading with what
            // is done so far.
            long count = ov_read_float(&file_, &channels, int(frames.size() - done), nullptr);
            if (count == OV_HOLE) continue; // a damaged place; it goes on behind it
            if (count <= 0) return done;
            // The comparison serves as an index: with one channel it is 0 and both sides get the
            // same sound, with more it is 1, and channels beyond the second are left out.
            float* right = channels[ov_info(&file_, -1)->channels > 1];
            for (long i = 0; i < count; i++) frames[done++] = follow({channels[0][i], right[i]});
        }
        return frames.size();
    }
    void seek(size_t frame) override {
        ov_pcm_seek(&file_, ogg_int64_t(frame));
        // Only a jump to the beginning counts as a seam. last_ is kept, as it holds the end that
        // the beginning has to meet.
        if (frame == 0) sinceSeam_ = 0;
    }

private:
    // What was packed comes back nearly the same, so that a loop's end and its beginning miss each other by a hair.
    // The beginning is bent until they meet.
    SoundFrame follow(SoundFrame frame) {
        constexpr size_t bent = 512;
        if (sinceSeam_ == 0) {
            // Continues the curve through the last three values, a being the newest, and tells how
            // far the next one is from it. After 0.1, 0.2, 0.3 it expects 0.9 - 0.6 + 0.1 = 0.4;
            // if 0.35 comes, 0.05 is missing.
            auto missing = [](float a, float b, float c, float next) { return 3 * a - 3 * b + c - next; };
            gap_ = {missing(last_[0].left, last_[1].left, last_[2].left, frame.left),
                    missing(last_[0].right, last_[1].right, last_[2].right, frame.right)};
        }
        if (sinceSeam_ < bent) {
            // Falls smoothly from 1 at the seam through 0.5 at frame 256 to nearly 0 at frame 511.
            // The counter moves once for both sides, and stops at `bent`; its first value lies far
            // above, so nothing is bent before the first seek to 0.
            float share = 0.5f + 0.5f * std::cos(float(pi) * float(sinceSeam_++) / float(bent));
            frame.left += gap_.left * share;
            frame.right += gap_.right * share;
        }
        // Done for each frame, since nobody knows here which one will be the last before a seam.
        last_ = {frame, last_[0], last_[1]};
        return frame;
    }

    static size_t readBytes(void* target, size_t size, size_t count, void* source) {
        auto& reader = *static_cast<VorbisReader*>(source);
        size_t length = std::min(size * count, reader.bytes_->size() - reader.at_);
        std::memcpy(target, reader.bytes_->data() + reader.at_, length);
        reader.at_ += length;
        return length / size;
    }
    // Works like fseek: 0 when it has moved, -1 when the place lies outside, and then at_ stays.
    // The very end is allowed, and readBytes() relies on at_ never being beyond it.
    static int seek(void* source, ogg_int64_t offset, int from) {
        auto& reader = *static_cast<VorbisReader*>(source);
        auto size = ogg_int64_t(reader.bytes_->size());
        ogg_int64_t place = offset + (from == SEEK_CUR   ? ogg_int64_t(reader.at_)
                                      : from == SEEK_END ? size
                                                         : 0);
        if (place < 0 || place > size) return -1;
        reader.at_ = size_t(place);
        return 0;
    }
    static long tell(void* source) { return long(static_cast<VorbisReader*>(source)->at_); }

    std::shared_ptr<const Bytes> bytes_;
    size_t at_ = 0;
    OggVorbis_File file_{};
    bool isOpen_ = false;
    std::array<SoundFrame, 3> last_{}; // the newest first
    SoundFrame gap_;
    size_t sinceSeam_ = std::numeric_limits<size_t>::max(); // frames
};

// Goes through the frames in steps that are not quite one frame long.
class FasterReader : public SoundReader {
public:
    FasterReader(std::unique_ptr<SoundReader> reader, float times)
        : reader_(std::move(reader)), times_(times) {}

    size_t read(std::span<SoundFrame> frames) override {
        for (size_t i = 0; i < frames.size(); i++, at_ += times_) {
            // Takes in as many frames as the step has passed. At 1.5 times, at_ goes 1, 1.5, 2,
            // which takes one, one and two frames and leaves 0, 0.5 and 0 as the share of next_.
            // The first result is the silence before the first frame.
            for (; at_ >= 1; at_ -= 1) {
                last_ = next_;
                if (!next()) return i;
            }
            auto between = [&](float SoundFrame::*side) {
                return last_.*side + (next_.*side - last_.*side) * at_;
            };
            frames[i] = {between(&SoundFrame::left), between(&SoundFrame::right)};
        }
        return frames.size();
    }
    void seek(size_t frame) override {
        // The place is counted in frames of the faster sound: 100 at 1.5 times is 150 in the
        // reader below. What was buffered belongs to the old place and is dropped, and at_ = 1
        // makes the next read() fetch a frame first.
        reader_->seek(size_t(float(frame) * times_));
        taken_ = count_ = 0;
        last_ = next_ = {};
        at_ = 1;
    }

private:
    // Takes one frame from a buffer of 64, so that the reader below isn't asked for each single
    // one. False at its end, with next_ unchanged.
    bool next() {
        if (taken_ == count_) taken_ = 0, count_ = reader_->read(read_);
        if (count_) next_ = read_[taken_++];
        return count_;
    }

    std::unique_ptr<SoundReader> reader_;
    float times_, at_ = 1; // between the last frame and the next one
    SoundFrame last_, next_;
    std::array<SoundFrame, 64> read_;
    size_t taken_ = 0, count_ = 0;
};

Frames convert(SDL_AudioFormat format, int channels, int rate, const void* samples, size_t size) {
    SDL_AudioCVT plan;
    // Only a negative result is a failure; 0 means that the format fits already.
    if (SDL_BuildAudioCVT(&plan, format, Uint8(channels), rate, AUDIO_F32SYS, 2, SoundReader::rate) < 0)
        return {};
    // SDL converts in place, and the data may grow on the way, so the buffer has room for the
    // largest stage.
    Bytes buffer(size * size_t(plan.len_mult));
    std::memcpy(buffer.data(), samples, size);
    plan.buf = buffer.data();
    plan.len = int(size);
    plan.len_cvt = plan.len; // where nothing is to be done
    if (SDL_ConvertAudio(&plan) != 0) return {};
    Frames frames(size_t(plan.len_cvt) / sizeof(SoundFrame));
    std::memcpy(frames.data(), buffer.data(), frames.size() * sizeof(SoundFrame));
    return frames;
}

// Nothing when it isn't a wave file that can be read.
Frames readWave(const Bytes& file) {
    SDL_AudioSpec spec;
    Uint8* samples = nullptr;
    Uint32 size = 0;
    // The 1 lets SDL close the stream, also when loading fails. The samples are SDL's own and are
    // freed once convert() has copied them.
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1, &spec, &samples, &size))
        return {};
    Frames frames = convert(spec.format, spec.channels, spec.freq, samples, size);
    SDL_FreeWAV(samples);
    return frames;
}

Frames readWhole(VorbisReader& reader) {
    Frames frames;
    // Makes room for 65,536 more frames, then cuts off what wasn't filled. A sound of 100,000
    // frames comes as 65,536, 34,464 and 0, and the 0 ends the loop. `count` starts at 1 only to
    // get in.
    for (size_t count = 1, done = 0; count; done += count) {
        frames.resize(done + 65536);
        count = reader.read(std::span(frames).subspan(done));
        frames.resize(done + count);
    }
    return convert(AUDIO_F32SYS, 2, reader.ownRate(), frames.data(), frames.size() * sizeof(SoundFrame));
}

}

std::unique_ptr<SoundReader> SoundReader::faster(std::unique_ptr<SoundReader> reader, float times) {
    return std::make_unique<FasterReader>(std::move(reader), times);
}

std::unique_ptr<SoundReader> SoundReader::open(AudioClip& clip) {
    if (!clip.decoded) {
        auto vorbis = std::make_unique<VorbisReader>(clip.file());
        if (vorbis->ownRate() == rate) return vorbis;
        // A rate of 0 means that it couldn't be opened as Vorbis, so it is tried as a wave file.
        // Any other rate is decoded to its end and converted.
        Frames frames = vorbis->ownRate() ? readWhole(*vorbis) : readWave(*clip.file());
        if (frames.empty()) Log::warning(clip.name + " is damaged and can't be heard");
        // An empty result is kept too: the next open() finds it, gives a reader without frames and
        // doesn't warn again.
        clip.decoded = std::make_shared<Frames>(std::move(frames));
    }
    return std::make_unique<KeptReader>(std::static_pointer_cast<const Frames>(clip.decoded));
}

}
