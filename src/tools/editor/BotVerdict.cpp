/*
 * Has the bot play the draft once it has rested for half a second, and shows the result as words
 * and a bar. A change stops the bot and restarts the wait; onFrame then writes the text to a file,
 * starts the bot and polls it. The figures and their text are kept on the desk, so an unchanged
 * level is shown without another run.
 */
#include "tools/editor/BotVerdict.h"

#include "core/files/FileWriter.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
#include "tools/editor/EditorDesk.h"

namespace game {

DESCRIBE(BotVerdict) {
    d.base<Scriptlet>();
    d.field("words", &BotVerdict::words);
    d.field("won", &BotVerdict::won);
}

void BotVerdict::say(const std::string& text) {
    words->text = text;
    won->fillAmount = 0;
}

void BotVerdict::onOpened() {
    auto desk = D::i<EditorDesk>();
    bot_.stop();
    isTried_ = !desk->tried.empty() && desk->tried == desk->draft().text();
    changedAt_ = 0;
    isTried_ ? showFigures() : say("");
}

void BotVerdict::onChanged() {
    bot_.stop();
    isTried_ = false;
    changedAt_ = Time::real();
}

void BotVerdict::onFrame() {
    constexpr double rest = 0.5; // seconds after the last stroke
    auto desk = D::i<EditorDesk>();
    if (!isTried_ && Time::real() - changedAt_ > rest && !desk->brush.isAtWork()) {
        // Set before the check for errors, so a faulty draft is examined once and not in each
        // frame.
        isTried_ = true;
        if (!desk->draft().errors().empty()) return say("");
        auto file = Device::dataFolder() / "tried.level";
        FileWriter::writeNow(file, desk->draft().text());
        bot_.begin(file);
        say("The bot plays it …");
    }
    if (!bot_.isPlaying()) return;
    auto figures = bot_.take();
    // No figures can mean that more will come or that the table was unreadable; only the latter
    // ends the playing.
    if (bot_.isPlaying()) return;
    desk->figures = figures;
    desk->tried = desk->draft().text();
    showFigures();
}

void BotVerdict::showFigures() {
    auto& figures = D::i<EditorDesk>()->figures;
    if (!figures) return say("The bot can't play it");
    won->fillAmount = float(figures->won) / float(BotGames::games);
    words->text = Text::format("Won {0} of {1}", figures->won, BotGames::games);
    if (figures->won) words->text += Text::format(", {0} moves left", figures->left);
    if (!figures->gotTo.empty()) words->text += ". Losses got to " + figures->gotTo;
}

}
