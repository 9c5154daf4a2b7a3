/*
 * The option --debug, which chooses the profile of debug settings while the game is launching. The
 * name is looked up among the profiles' own names, and the settings and the device's development
 * flag are both set from the one found.
 */
#include "core/acts/Act.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/base/Type.h"
#include "engine/device/Device.h"

namespace game {

namespace {

class DebugAct : public Act {
public:
    DebugAct()
        : Act("debug", "the game as another profile has it; without one as the makers do, with their panel",
              "--debug", When::Launching) {
        takes("profile", profile_);
    }
    void begin() override {
        // Without an argument the profile is "debug"; of several words the first one counts.
        std::string name = profile_.empty() ? "debug" : profile_[0];
        auto& profiles = Type::of<DebugModel::Settings>();
        auto found = std::ranges::find(profiles.valueNames(), name);
        if (found == profiles.valueNames().end())
            throw Error("there is no profile " + name + ", but " + Text::join(profiles.valueNames(), ", "));
        // Names and values stand in the same order, so the position of the name found is also that
        // of its value.
        auto profile = profiles.values()[size_t(found - profiles.valueNames().begin())];
        CustomBuildSettings::instance()->debugModelSettings = DebugModel::Settings(profile);
        // Every profile but release makes the device count as one for development.
        Device::facts().isDevelopment = profile != DebugModel::release;
    }
    static void describe(Describe<DebugAct>&);

private:
    std::vector<std::string> profile_;
};

DESCRIBE(DebugAct) { d.base<Act>().creates<Act>(); }

}

}
