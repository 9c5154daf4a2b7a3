#include "lobby/objects/IsoLuaFunctions.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/libs/Script.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

namespace {

template<class T> T fail(const std::string& text, T answer) {
    DebugConsole::log(text, LogType::Error);
    return answer;
}

bool haveTypes(const ScriptArgs& args, std::initializer_list<std::string_view> types) {
    int i = 0;
    return std::ranges::all_of(types, [&](std::string_view type) { return args.type(i++) == type; });
}

Ref<IsoFieldObject> find(const ScriptArgs& args, int index) {
    auto field = S::di<IsoFieldController>();
    return field ? field->getIsoFieldObjectByName(args[index].as<std::string>()) : nullptr;
}

double distanceBetween(const ScriptArgs& args) {
    if (args.count() != 2)
        return fail(Text::format("Bad amount args for IsoDistanceBetween: {0}", args.count()), 0.0);
    if (!haveTypes(args, {"string", "string"}))
        return fail(Text::format("Wrong args for IsoDistanceBetween: {0}, {1}", args.type(0), args.type(1)),
                    0.0);
    auto a = find(args, 0), b = find(args, 1);
    if (!a || !b) return fail("Cant find isoFieldObject " + args[a ? 1 : 0].as<std::string>(), 0.0);
    return a->isoDistanceTo(b->isoPosition());
}

double distanceToTile(const ScriptArgs& args) {
    if (args.count() != 3)
        return fail(Text::format("Bad amount args for IsoDistanceToTile: {0}", args.count()), 0.0);
    if (!haveTypes(args, {"string", "number", "number"}))
        return fail(Text::format("Wrong args for IsoDistanceToTile: {0}, {1}, {2}", args.type(0),
                                 args.type(1), args.type(2)),
                    0.0);
    auto object = find(args, 0);
    if (!object) return fail("Cant find isoFieldObject " + args[0].as<std::string>(), 0.0);
    return object->isoDistanceTo({args[1].to<float>(), args[2].to<float>()});
}

bool areCharactersEnabled(const ScriptArgs& args) {
    if (args.count() == 0) return fail("Zero args for IsCharactersEnabled", false);
    for (int i = 0; i < args.count(); i++) {
        auto person = args.type(i) == "string" ? find(args, i).as<IsoAlive>() : nullptr;
        if (!person) return fail("There is no IsoAlive " + args[i].to<std::string>(), false);
        if (!person->isCharacterEnabled()) return false;
    }
    return true;
}

}

void IsoLuaFunctions::registerModule() {
    Script::define("iso.distance", [](const ScriptArgs& args) { return Value(distanceBetween(args)); });
    Script::define("iso.distanceToTile", [](const ScriptArgs& args) { return Value(distanceToTile(args)); });
    Script::define("iso.areCharactersEnabled",
                   [](const ScriptArgs& args) { return Value(areCharactersEnabled(args)); });
}

}
