// A sound, kept as the .ogg or .wav file that it came from until somebody hears it.
#pragma once

#include "engine/assets/Asset.h"

namespace engine {

class AudioClip : public Asset {
public:
    // Absent for anything but .ogg and .wav.
    static Ref<AudioClip> fromFile(Bytes file);

    std::vector<float> parts; // seconds at which those of a piece of music begin; none: it is one

    double length() const { return length_; } // seconds
    // What plays reads it also after the clip's end.
    std::shared_ptr<const Bytes> file() const { return file_; }

    // Gives back the memory of the decoded sound; the next play decodes it again.
    void release() { decoded.reset(); }

    void onBytes(Bytes file) override;
    static void describe(Describe<AudioClip>&);

    std::shared_ptr<void> decoded; // belongs to the mixer

private:
    std::shared_ptr<const Bytes> file_;
    double length_ = 0;
};

}
