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
        return SkyPlace::read(earlier).isFurtherThan(SkyPlace::read(later)) ? earlier : later;
    }
    static void describe(Describe<SkyOfTwo>&);
};
DESCRIBE(SkyOfTwo) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

SkyPlace SkyPlace::read(const std::string& text) {
    auto words = Text::split(text, " ");
    words.resize(4);
    auto number = [&](int word) { return std::max(0, Text::parse<int>(words[size_t(word)]).value_or(0)); };
    return {number(0), number(1), number(2), words[3]};
}

std::string SkyPlace::text() const {
    return Text::format("{0} {1} {2} {3}", completed, star, level, constellation);
}

bool SkyPlace::isFurtherThan(const SkyPlace& other) const {
    return std::tie(completed, star, level) > std::tie(other.completed, other.star, other.level);
}

}
