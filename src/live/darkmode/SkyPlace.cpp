/*
 * Writes a place in the sky as one line of text, reads it back, and chooses between the texts of
 * two devices. SkyOfTwo answers only for SkyPlace::pref and keeps one text whole, so the numbers
 * of two devices never mix.
 */
#include "live/darkmode/SkyPlace.h"

#include "data/sync/ProgressKnowledge.h"
#include "engine/base/Text.h"

namespace game {

namespace {

class SkyOfTwo : public ProgressKnowledge {
public:
    std::optional<std::string> joinTexts(const std::string& pref, const std::string& later,
                                         const std::string& earlier) const override {
        if (pref != SkyPlace::pref) return {};
        // When both are equally far, the later text stays.
        return SkyPlace::read(earlier).isFurtherThan(SkyPlace::read(later)) ? earlier : later;
    }
    static void describe(Describe<SkyOfTwo>&);
};
DESCRIBE(SkyOfTwo) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

SkyPlace SkyPlace::read(const std::string& text) {
    SkyPlace place;
    std::istringstream words(text);
    // The id comes last, so getline can take the rest of the line, spaces included. Empty text
    // gives three zeros and no id.
    words >> place.completed >> place.star >> place.level >> std::ws;
    std::getline(words, place.constellation);
    for (int* number : {&place.completed, &place.star, &place.level}) *number = std::max(0, *number);
    return place;
}

std::string SkyPlace::text() const {
    return Text::format("{0} {1} {2} {3}", completed, star, level, constellation);
}

bool SkyPlace::isFurtherThan(const SkyPlace& other) const {
    // Compared from left to right: 2 0 0 is further than 1 5 3. The id has no say.
    return std::tie(completed, star, level) > std::tie(other.completed, other.star, other.level);
}

}
