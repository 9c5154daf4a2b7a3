// hear <target folder> <name or file>…: tells of sounds in numbers and draws them; see scripts/hear.
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "engine/device/SoundReader.h"
#include "packer/Loudness.h"
#include "packer/Spectrogram.h"

#include <filesystem>

using namespace packer;
using engine::Assets, engine::AudioClip, engine::Ref, engine::SoundReader, engine::Text;

namespace {

Ref<AudioClip> find(const std::string& name) {
    // A file on the disk goes before the game's own sounds. Some systems let a folder be opened as
    // a stream, so folders are ruled out separately.
    if (std::ifstream in(name, std::ios::binary); in && !std::filesystem::is_directory(name))
        return AudioClip::fromFile({std::istreambuf_iterator<char>(in), {}});
    auto clip = Assets::load<AudioClip>("sounds/" + name);
    return clip ? clip : Assets::load<AudioClip>("music/" + name);
}

// A loop as it sounds from its second round on.
StereoSound decode(AudioClip& clip, bool isLoop) {
    StereoSound sound;
    auto reader = SoundReader::open(clip);
    // The cast drops the fraction, so one frame is added to have room for the last one. At 44100
    // frames a second 0.50001 s would be 22050.4 frames, and 22051 are reserved. What read()
    // didn't fill is cut off below.
    std::vector<engine::SoundFrame> frames(size_t(clip.length() * sampleRate + 1));
    frames.resize(reader->read(frames));
    if (isLoop) {
        // The same reader goes over the same frames again; a newly opened one would only give the
        // first round once more.
        reader->rewind();
        reader->read(frames);
    }
    for (auto& frame : frames) {
        sound.left.push_back(frame.left);
        sound.right.push_back(frame.right);
    }
    return sound;
}

// How much of a loop is rougher than the place where its end meets its beginning, in percent. A click would be the
// roughest place of all.
double rougherThanSeam(const Samples& side) {
    constexpr size_t width = 16;
    size_t count = side.size();
    auto roughness = [&](size_t from) { // the strongest bend in a few samples
        float most = 0;
        // The second difference is 0 along a straight line and large at a jump: samples 0, 0, 1
        // give 1. The indexes wrap around, so a window may reach from the end into the beginning.
        for (size_t i = from; i < from + width; i++)
            most =
                std::max(most, std::abs(side[i % count] - 2 * side[(i + 1) % count] + side[(i + 2) % count]));
        return most;
    };
    // Starts 9 samples before the end, so the window takes in the last 9 samples and the first 9.
    // The side needs at least 9 samples; hear() asks only for clips longer than 10 s.
    float seam = roughness(count - width / 2 - 1);
    size_t rougher = 0;
    // Each window above the seam counts as 16 samples: 5 of them in 1600 samples make 5 %. Near 0
    // the seam is among the roughest places.
    for (size_t at = 0; at < count; at += width) rougher += roughness(at) > seam;
    return 100.0 * double(rougher * width) / double(count);
}

void hear(const std::string& name, const std::string& folder) {
    auto clip = find(name);
    if (!clip) throw std::runtime_error("there is no sound " + name);
    StereoSound sound = decode(*clip, false);
    if (sound.left.empty()) throw std::runtime_error(name + " is empty");
    // A loop is a sound from the game's content, longer than 10 s, whose last left sample is still
    // audible. A name that exists on the disk is never taken for one.
    bool isLoop = clip->length() > 10 && !std::filesystem::exists(name) &&
                  std::abs(sound.left.back()) > 0.0003; // what plays once fades out
    // Decoded again before anything is measured, so that the numbers and the picture show the
    // round that repeats.
    if (isLoop) sound = decode(*clip, true);
    auto& [left, right] = sound;

    Samples middle;
    // Opposite channels cancel out here: 0.5 and -0.5 give 0. That loss is the "in one channel"
    // number below, the loudness of the mix minus that of the stereo sound.
    for (size_t i = 0; i < left.size(); i++) middle.push_back((left[i] + right[i]) / 2);
    Loudness loudness(left, right), inOne(middle, middle);
    std::string text = Text::format(
        "{0,-18} {1:0.00} s, peak {2:0.0} dB, {3:0.0} LUFS in the loudest 0.1 s, {4:0.0} as a whole; in one "
        "channel {5:0.0} dB, on a phone {6:0.0} dB, 1 to 4 kHz {7:0.0} dB",
        name, double(left.size()) / sampleRate, Loudness::truePeak(sound), loudness.loudest(),
        loudness.whole(), inOne.loudest() - loudness.loudest(), -Loudness::lostOnPhones(sound),
        Spectrogram::share(sound, 1000, 4000));
    if (clip->length() > 10)
        text += Text::format("; {0:0.0} LUFS in the loudest 3 s, {1:0.0} in 0.4 s", loudness.loudest(3),
                             loudness.loudest(0.4));
    if (isLoop) text += Text::format("; {0:0} % of it is rougher than its seam", rougherThanSeam(left));
    std::printf("%s\n", text.c_str());

    std::filesystem::create_directories(folder);
    auto png = Spectrogram::draw(sound, isLoop).toPng();
    // Only the stem names the picture: music/theme.ogg becomes theme.png.
    std::ofstream(folder + "/" + std::filesystem::path(name).stem().string() + ".png", std::ios::binary)
        .write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
}

}

int main(int count, char** arguments) {
    try {
        if (count < 3) throw std::runtime_error("usage: hear build NAME…");
        std::string build = arguments[1];
        engine::Options options = engine::Options::test();
        options.content = build + "/content";
        // Has to outlive the loop, as find() loads from the content folder set in its options.
        engine::Engine engine(options);
        // An exception from one name ends the run; pictures of the earlier names stay.
        for (int i = 2; i < count; i++) hear(arguments[i], build + "/heard");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
