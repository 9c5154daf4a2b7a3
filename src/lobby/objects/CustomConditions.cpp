#include "lobby/objects/CustomConditions.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/base/Text.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

namespace {

using Arguments = std::vector<std::string>;

// What is wrong with a part of a condition.
class ConditionError : public Error {
public:
    using Error::Error;
};

Ref<IsoFieldObject> find(const std::string& name, const char* problem) {
    auto field = S::di<IsoFieldController>();
    auto object = field ? field->getIsoFieldObjectByName(name) : nullptr;
    if (!object) throw ConditionError(problem + name);
    return object;
}

Ref<IsoAlive> findPerson(const Arguments& args, const char* function) {
    if (args.size() != 1)
        throw ConditionError(Text::format("Wrong amount of args for {0} {1}", function, int(args.size())));
    if (args[0].empty()) throw ConditionError("characterName is null or empty");
    auto person = find(args[0], "Failed to get isoAlive: ").as<IsoAlive>();
    if (!person) throw ConditionError("Failed to get isoAlive: " + args[0]);
    return person;
}

float parse(const std::string& text, const char* problem) {
    auto number = StringTools::floatTryParse(text);
    if (!number) throw ConditionError(problem + text);
    return *number;
}

bool isCharacterEnabled(const Arguments& args) {
    return findPerson(args, "IsCharacterEnabled")->isCharacterEnabled();
}

bool doesCharacterHaveSavedAnimation(const Arguments& args) {
    auto has = findPerson(args, "DoesCharacterHaveSavedAnimation")->hasSavedAnimation();
    if (!has) throw ConditionError("Failed to get isoAlive: " + args[0]);
    return *has;
}

bool compareIsoDistanceBetween(const Arguments& args) {
    if (args.size() != 4 && args.size() != 5)
        throw ConditionError(
            Text::format("Bad amount arguments for CompareIsoDistanceBetween {0}", int(args.size())));
    auto object = find(args[0], "Failed to get field object ");
    Vec2 other = args.size() == 4 ? find(args[1], "Failed to get field object ")->isoPosition()
                                  : Vec2(parse(args[1], "Failed to parse x coordinate "),
                                         parse(args[2], "Failed to parse y coordinate "));
    float wanted = parse(args.back(), "Failed to parse distance"), is = object->isoDistanceTo(other);
    const std::string& comparison = args[args.size() - 2];
    if (comparison == "==") return is == wanted;
    if (comparison == "!=") return is != wanted;
    if (comparison == "<") return is < wanted;
    if (comparison == "<=") return is <= wanted;
    if (comparison == ">") return is > wanted;
    if (comparison == ">=") return is >= wanted;
    throw ConditionError("Unknown comparison operator " + comparison);
}

bool check(const std::string& part) {
    static const std::map<std::string, bool (*)(const Arguments&), std::less<>> functions{
        {"IsCharacterEnabled", isCharacterEnabled},
        {"DoesCharacterHaveSavedAnimation", doesCharacterHaveSavedAnimation},
        {"CompareIsoDistanceBetween", compareIsoDistanceBetween}};
    auto isLetter = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    auto first = std::ranges::find_if(part, isLetter);
    std::string name(first, std::find_if_not(first, part.end(), isLetter));
    if (name.empty()) throw ConditionError("Failed to get function name: " + part);
    auto function = functions.find(name);
    if (function == functions.end()) throw ConditionError("Failed to get function by name: " + name);
    size_t open = part.find('('), close = part.find(')', open);
    if (open == std::string::npos || close == std::string::npos)
        throw ConditionError("Failed to get args " + part);
    Arguments args;
    for (auto& arg : Text::split(part.substr(open + 1, close - open - 1), ","))
        if (!arg.empty()) args.push_back(std::string(Text::trim(arg)));
    return function->second(args);
}

}

bool CustomConditions::checkCondition(const std::string& conditionString, bool allMustBeTrue,
                                      const std::string& fromInfo) {
    if (Text::trim(conditionString).empty()) return true;
    try {
        bool isEmpty = true;
        for (auto& part : Text::split(conditionString, ";")) {
            if (part.empty()) continue;
            isEmpty = false;
            if (check(part) != allMustBeTrue) return !allMustBeTrue;
        }
        if (isEmpty) throw ConditionError("string.Split returned zero strings: " + conditionString);
        return allMustBeTrue;
    } catch (const ConditionError& error) {
        DebugConsole::log(std::string(error.what()) + " " + fromInfo, LogType::Error);
        return false;
    }
}

}
