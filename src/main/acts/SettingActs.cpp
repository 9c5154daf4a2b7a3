// What a player meets at the start: the language, the time of day, the network, the store.
#include "core/acts/Act.h"
#include "core/i18n/Localization.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "goods/billing/ToyStore.h"

namespace game {

namespace {

class LanguageAct : public Act {
public:
    LanguageAct() : Act("language", "of all texts, such as Russian", "--language", When::Launching) {
        takes("name", language_, Localization::knownLanguages);
    }
    void begin() override { Localization::setLanguage(language_); }
    static void describe(Describe<LanguageAct>&);

private:
    std::string language_;
};

class ClockAct : public Act {
public:
    ClockAct()
        : Act("clock",
              "makes it that time, such as 19:59 or '2027-02-03 19:59'; from 20 to 7 the island has night",
              "--clock", When::Launching) {
        takes("time", time_);
    }
    void begin() override {
        if (auto date = parseDateTime(time_, "yyyy-MM-dd HH:mm")) return DateTimeProvider::setNow(*date);
        auto parts = Text::split(time_, ":");
        int hour = Text::parse<int>(parts[0]).value_or(-1);
        int minute = parts.size() == 2 ? Text::parse<int>(parts[1]).value_or(-1) : -1;
        if (hour < 0 || hour > 23 || minute < 0 || minute > 59) throw Error("19:59 is a time, not " + time_);
        auto now = Device::utcNow();
        auto sinceMidnight =
            std::chrono::floor<std::chrono::seconds>(now - std::chrono::floor<std::chrono::days>(now));
        Device::facts().utcOffset = std::chrono::hours(hour) + std::chrono::minutes(minute) - sinceMidnight;
    }
    static void describe(Describe<ClockAct>&);

private:
    std::string time_;
};

class NetworkAct : public Act {
public:
    NetworkAct()
        : Act("network", "makes the device say that it has a network, or none; without a window it has none",
              "--network") {
        takes("state", state_, [] { return std::vector<std::string>{"on", "off"}; });
    }
    void begin() override { Device::facts().online = state_ == "on"; }
    static void describe(Describe<NetworkAct>&);

private:
    std::string state_;
};

class StoreAct : public Act {
public:
    StoreAct()
        : Act("store",
              "lets the toy store misbehave: it cancels, fails, is silent, late or closed, delivers twice",
              "--store", When::Launching) {
        takes("mode", mode_, [] { return modes().valueNames(); });
    }
    void begin() override {
        size_t mode = size_t(std::ranges::find(modes().valueNames(), mode_) - modes().valueNames().begin());
        ToyStore::mode = ToyStore::Mode(modes().values().at(mode));
    }
    static void describe(Describe<StoreAct>&);

private:
    static const Type& modes() { return Type::of<ToyStore::Mode>(); }
    std::string mode_;
};

DESCRIBE(LanguageAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ClockAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(NetworkAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(StoreAct) { d.base<Act>().creates<Act>(); }

}

}
