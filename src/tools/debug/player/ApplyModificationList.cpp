/*
 * Turns pasted text or a text file into modifications and applies them to the player one by one.
 * applyModification() calls read(), which parses a file line by line or lets prepareString() join
 * pasted objects into one JSON list. Applying starts when all are parsed, so a JSON error in the
 * last one leaves the player's data unchanged. One toggle puts the typed time on them, the other
 * this device's ID into pasted text.
 */
#include "tools/debug/player/ApplyModificationList.h"

#include "core/json/JSONNode.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/resources/ResourceUserData.h"
#include "data/sync/ModificationInfo.h"
#include "engine/base/Files.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(ApplyModificationList) {
    d.base<BaseDebugTool>();
    d.field("modJsonInputField", &ApplyModificationList::modJsonInputField);
    d.field("modTimestampInputField", &ApplyModificationList::modTimestampInputField);
    d.field("modTimestampToggle", &ApplyModificationList::modTimestampToggle);
    d.field("modDeviceIdToggle", &ApplyModificationList::modDeviceIdToggle);
    d.call("ApplyModification", &ApplyModificationList::applyModification);
}

static bool isOn(const Ref<Toggle>& toggle) { return toggle && toggle->isOn(); }

void ApplyModificationList::onStart() {
    if (!modTimestampToggle) return;
    modTimestampToggle->onChange.add({this, &ApplyModificationList::onChangedTimestampToggle});
    // The listener hears only later changes, so the toggle's first state is passed on by hand.
    onChangedTimestampToggle(modTimestampToggle->isOn());
}

void ApplyModificationList::onChangedTimestampToggle(bool check) {
    if (modTimestampInputField) modTimestampInputField->readOnly = !check;
}

UDModification::Pointer ApplyModificationList::getModification(const std::string& text) {
    return ModificationInfo(JSONNode::parse(text)).toUDModification();
}

UDModifications ApplyModificationList::getUDModifications(const std::string& text) {
    UDModifications modifications;
    for (auto& json : JSONNode::parse(text)["modifications"].childs())
        modifications.push_back(ModificationInfo(json).toUDModification());
    return modifications;
}

UDModifications ApplyModificationList::prepareString(std::string text) const {
    constexpr std::string_view id = "device_id";
    if (isOn(modDeviceIdToggle))
        for (size_t at = text.find(id); at != text.npos; at = text.find(id, at + id.size())) {
            size_t comma = text.find(',', at + id.size() + 1);
            if (comma == text.npos) break;
            // The key's opening quote lies before the found place and stays. In
            // "device_id":"a1","x":1 the stretch from device_id up to the comma is replaced, which
            // gives the same text with this device's ID for a1.
            text.replace(at, comma - at, std::string(id) + "\":\"" + DeviceIDHelper::get() + "\"");
        }
    // Puts a comma between objects that were pasted one after the other: "{...} {...}" becomes
    // "{...},{...}". Where a comma stands already, the next character is no brace and nothing
    // changes.
    for (size_t end = text.find('}'); end != text.npos; end = text.find('}', end + 1)) {
        size_t next = text.find_first_not_of(" \t\r\n", end + 1);
        if (next != text.npos && text[next] == '{') text.replace(end + 1, next - end - 1, ",");
    }
    text = "{\"modifications\":[" + text + "]}";
    DebugConsole::log(text);
    return getUDModifications(text);
}

UDModifications ApplyModificationList::read(const std::string& text) const {
    // Only a full path counts as a file, such as "/tmp/mods.txt" or "C:\mods.txt". A bare
    // "mods.txt" is taken for pasted text.
    bool isFile = text.ends_with(".txt") && (text.starts_with('/') || text.find(":\\") != text.npos);
    if (!isFile) return prepareString(text);
    UDModifications modifications;
    // Each line must be a whole object, and blank ones are skipped. A file that can't be read
    // gives no modifications. The lines are parsed as they are, without the device's ID.
    for (auto& line : Text::split(Files::read(text).value_or(""), "\n"))
        if (!Text::trim(line).empty()) modifications.push_back(getModification(line));
    return modifications;
}

void ApplyModificationList::applyModification() {
    if (modJsonInputField->text().empty()) return;
    ToolHand::tell(*this, "ApplyModification");
    UDModifications modifications;
    try {
        modifications = read(modJsonInputField->text());
    } catch (const JSONError& error) {
        Toast::logWithConsole(error.what(), Toast::LogLevel::Warning, 4);
        return;
    }
    // No field, or text that is no number, gives 0, and then the modifications keep their own
    // times below.
    int64_t time =
        modTimestampInputField ? Text::parse<int64_t>(modTimestampInputField->text()).value_or(0) : 0;
    bool takesTime = isOn(modTimestampToggle);
    auto player = D::i<AbstractGEManager>() ? Player::data() : nullptr;
    for (auto& one : modifications) {
        if (!one || !one->modelType || !player) continue;
        if (takesTime && time > 0) {
            auto& value = one->change.value;
            // This value is a moment, not a length, so it moves along to keep what was left: until
            // 1600, applied at 1000, gives 5600 for the time 5000. It has to happen before
            // applyTime is overwritten, and 0 stays 0.
            if (one->field_name == ResourceUserData::infiniteUntilFieldName && value.value_or(0))
                value = time + (*value - one->applyTime);
            one->applyTime = time;
        }
        one->doNotSync = false;
        // Each goes in a list of its own, in the order of the text.
        player->applyUDModifications({one}, {.timestampFromModification = takesTime, .mayWait = false});
    }
}

}
