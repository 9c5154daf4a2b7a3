#include "engine/assets/AudioClip.h"

#include "engine/base/Describe.h"

namespace engine {

namespace {

template<class T> T number(const Bytes& file, size_t at) {
    T value{};
    if (at + sizeof value <= file.size()) std::memcpy(&value, &file[at], sizeof value);
    return value;
}

bool hasText(const Bytes& file, size_t at, std::string_view text) {
    return at + text.size() <= file.size() && std::memcmp(&file[at], text.data(), text.size()) == 0;
}

// A wave file is a list of chunks: "fmt " tells the bytes a second, "data" holds the samples.
double waveLength(const Bytes& file) {
    double bytesPerSecond = 0;
    for (size_t at = 12; at + 8 <= file.size();) {
        size_t size = number<uint32_t>(file, at + 4);
        if (hasText(file, at, "fmt ")) bytesPerSecond = number<uint32_t>(file, at + 16);
        if (hasText(file, at, "data"))
            return bytesPerSecond > 0 ? std::min(size, file.size() - at - 8) / bytesPerSecond : 0;
        at += 8 + size + size % 2;
    }
    return 0;
}

// The last page of a vorbis stream bears the number of its last sample, the first one the samples a second.
double vorbisLength(const Bytes& file) {
    double rate = hasText(file, 28, "\x01vorbis") ? number<uint32_t>(file, 40) : 0;
    for (size_t at = file.size(); rate > 0 && at-- > 0;)
        if (hasText(file, at, "OggS")) return number<int64_t>(file, at + 6) / rate;
    return 0;
}

double lengthOf(const Bytes& file) {
    if (hasText(file, 0, "RIFF") && hasText(file, 8, "WAVE")) return waveLength(file);
    if (hasText(file, 0, "OggS")) return vorbisLength(file);
    return 0;
}

}

Ref<AudioClip> AudioClip::fromFile(Bytes file) {
    if (lengthOf(file) <= 0) return {};
    auto* clip = new AudioClip;
    clip->onBytes(std::move(file));
    return clip;
}

void AudioClip::onBytes(Bytes file) {
    length_ = lengthOf(file);
    file_ = std::make_shared<const Bytes>(std::move(file));
    release();
}

DESCRIBE(AudioClip) {
    d.base<Asset>();
    d.field("parts", &AudioClip::parts);
}

}
