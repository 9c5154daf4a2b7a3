// What a player meets at the start: the language, the time of day, the network, the store.
#include "core/acts/Act.h"
#include "core/i18n/Localization.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/Engine.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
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

// "90 minutes", in words.
std::optional<std::chrono::minutes> spanOf(const std::vector<std::string>& words) {
    // Only the beginning of the word is compared, so "hour" and "hours" both count: "2 hours"
    // gives 2 * 60 = 120 minutes.
    constexpr std::pair<std::string_view, int> units[] = {{"minute", 1}, {"hour", 60}, {"day", 1440}};
    // Without exactly two words there is no number, and then words[1] isn't touched below.
    auto number = words.size() == 2 ? Text::parse<int>(words[0]) : std::nullopt;
    for (auto& [unit, minutes] : units)
        if (number && words[1].starts_with(unit)) return std::chrono::minutes(int64_t(*number) * minutes);
    return {};
}

// At the launch a time of day is that of the device. From the first frame on the game's own clock moves.
class ClockAct : public Act {
public:
    ClockAct()
        : Act("clock",
              "makes it that time, such as 19:59, 2027-02-03 19:59 or +90 minutes (hours, days); \"device\" "
              "is that of the device; from 20 to 7 the island has night",
              "--clock", When::Launching) {
        // A list, since a date and its time are two words; begin() joins them again.
        takes("time", time_);
    }
    // Tries the forms one after another: "device", a full date, a step with a sign, and at last a
    // mere hour and minute. What fits none of them ends in an Error before the clock is changed.
    void begin() override {
        std::string time = Text::join(time_, " ");
        if (time == "device") return DateTimeProvider::reset();
        if (auto date = parseDateTime(time, "yyyy-MM-dd HH:mm")) return set(*date + restOfSecond);
        if (time.starts_with('+') || time.starts_with('-')) {
            // The plus is cut off, the minus stays as the sign of the number: "+90 minutes" reads
            // 90, and "-2 hours" goes back by 120 minutes.
            auto step = spanOf(Text::split(time.substr(time[0] == '+'), " "));
            if (!step) throw Error("+90 minutes is a step of the clock, not " + time);
            return set(DateTimeProvider::now() + *step);
        }
        auto parts = Text::split(time, ":");
        // -1 stands for what is missing or no number, and the range check refuses it, as it does
        // 19:60.
        int hour = Text::parse<int>(parts[0]).value_or(-1);
        int minute = parts.size() == 2 ? Text::parse<int>(parts[1]).value_or(-1) : -1;
        if (hour < 0 || hour > 23 || minute < 0 || minute > 59) throw Error("19:59 is a time, not " + time);
        auto sinceMidnight = std::chrono::hours(hour) + std::chrono::minutes(minute);
        // Once frames run, the day of the game's clock is kept and only its time replaced, so an
        // hour that has passed already turns the clock back.
        if (Time::frame() > 0)
            return set(std::chrono::floor<std::chrono::days>(DateTimeProvider::now()) + sinceMidnight +
                       restOfSecond);
        auto now = Device::utcNow();
        // Before the first frame the device's distance from UTC is chosen instead: at 15:30:20
        // UTC, 19:59 makes it 4:28:40. Only whole seconds are subtracted, so that the local time
        // doesn't fall before the wanted minute.
        Device::facts().utcOffset = sinceMidnight - std::chrono::floor<std::chrono::seconds>(
                                                        now - std::chrono::floor<std::chrono::days>(now));
    }
    static void describe(Describe<ClockAct>&);

private:
    // The clock moves by whole seconds, and must not end up before the minute.
    static constexpr std::chrono::milliseconds restOfSecond{999};

    // The limit is measured from the time without the present shift, so that steps can't add up
    // beyond it: "+10000 days" works once, but a second time makes 20000 days, more than 50 years.
    // The check comes before setNow(), so a refused date changes nothing.
    static void set(DateTime date) {
        auto device = DateTimeProvider::now() - std::chrono::seconds(DateTimeProvider::fix());
        if (std::chrono::abs(date - device) > std::chrono::years(50))
            throw Error("the clock goes no further than 50 years from today");
        DateTimeProvider::setNow(date);
    }

    std::vector<std::string> time_;
};

// The game stays in memory meanwhile.
class AwayAct : public Act {
public:
    AwayAct() : Act("away", "the phone is put away for that long, such as 2 hours, and taken up again") {
        takes("time", time_);
    }
    void begin() override {
        // Unlike a step of the clock, a span of zero or less is refused.
        auto span = spanOf(time_);
        if (!span || *span <= std::chrono::minutes(0))
            throw Error("a phone is away for 2 hours, not for " + Text::join(time_, " "));
        // In seconds: 2 hours are 7200.
        Engine::putAway(std::chrono::duration<double>(*span).count());
    }
    static void describe(Describe<AwayAct>&);

private:
    std::vector<std::string> time_;
};

class NetworkAct : public Act {
public:
    NetworkAct()
        : Act("network", "makes the device say that it has a network, or none; without a window it has none",
              "--network") {
        takes("state", state_, [] { return std::vector<std::string>{"on", "off"}; });
    }
    // Any word but "on" means no network.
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
        // The names come from the described type, so a new mode of the store is offered without a
        // change here.
        takes("mode", mode_, [] { return modes().valueNames(); });
    }
    void begin() override {
        // Names and values stand in the same order, so the place of the name finds the value. For
        // an unknown name the place is one past the last, and at() throws.
        size_t mode = size_t(std::ranges::find(modes().valueNames(), mode_) - modes().valueNames().begin());
        ToyStore::mode = ToyStore::Mode(modes().values().at(mode));
    }
    static void describe(Describe<StoreAct>&);

private:
    static const Type& modes() { return Type::of<ToyStore::Mode>(); }
    std::string mode_;
};

// The acts are created without arguments, so their constructors must stay without parameters.
DESCRIBE(LanguageAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(ClockAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(AwayAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(NetworkAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(StoreAct) { d.base<Act>().creates<Act>(); }

}

}
