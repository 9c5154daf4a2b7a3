/*
 * Keeps the assets of all bundles under a key made of the bundle and the shortened path, and
 * resolves the links that authors write. Several assets may share a key if their types differ, so
 * a search compares types as well as names. find() and didYouMean() both use the usual folders of
 * some classes: one adds the folder to the name, the other takes it off its suggestions.
 */
#include "packer/Catalogue.h"

#include "core/util/StringTools.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Sprite.h"
#include "engine/base/Text.h"
#include "engine/scene/SceneNode.h"

#include <filesystem>

namespace packer {

using engine::Assets;
using engine::Type;

namespace {

std::string keyOf(std::string_view bundle, std::string_view path) {
    return std::string(bundle) + ":" + engine::Pack::key(path);
}

// Where assets of some classes lie, so that authors needn't write it.
std::string_view folderOf(const Type& type) {
    // Goes by the exact class name: a Clip called "jump" is also looked for as "animators/jump".
    // Other classes get no folder.
    static const std::map<std::string, std::string_view> folders{
        {"Controller", "animators/"}, {"Clip", "animators/"}, {"AudioClip", "sounds/"}, {"Font", "fonts/"}};
    auto found = folders.find(type.name());
    return found == folders.end() ? "" : found->second;
}

}

bool Catalogue::Item::isA(const Type& wanted) const {
    // Whoever asks for a plain Object takes anything, even an asset whose type name is unknown to
    // Type::find.
    if (&wanted == &Type::of<engine::Object>()) return true;
    auto fits = [&](const std::string& name) {
        auto* type = Type::find(name);
        return type && type->isA(wanted);
    };
    // A blueprint also fits through a component on its top node, and a Sprite also fits where a
    // Texture is wanted.
    return fits(type) || std::any_of(parts.begin(), parts.end(), fits) ||
           (type == "Sprite" && Type::of<engine::Texture>().isA(wanted));
}

std::string Catalogue::Item::popup() const {
    bool isPopup = path.starts_with("Popups/") && !parts.empty();
    // Only the last part of the path counts, without its ending.
    return isPopup ? std::filesystem::path(path).stem().string() : "";
}

void Catalogue::add(Item item, Problems& problems) {
    std::string key = keyOf(item.bundle, item.path);
    // The message goes to the later of the two places and names the earlier one, whichever was
    // added first. The second item is stored all the same.
    auto [from, to] = items_.equal_range(key);
    for (auto i = from; i != to; ++i)
        if (i->second.type == item.type)
            problems.error(std::max(item.place, i->second.place),
                           "has the same name as " + std::min(item.place, i->second.place).toText());
    items_.emplace(std::move(key), std::move(item));
}

const Catalogue::Item* Catalogue::find(std::string_view home, std::string_view path,
                                       const Type& wanted) const {
    engine::AssetLink link{std::string(path)};
    auto [bundle, rest] = link.parts();
    std::vector<std::string_view> bundles{bundle};
    // Without a bundle in the link, the home bundle comes first, then the built-in one, then a
    // bundle named like the first folder: "ui/icon" is also looked for in "ui", with its whole
    // path.
    if (bundle.empty()) bundles = {home, Assets::builtInName, rest.substr(0, rest.find('/'))}; // a portion
    // The first match wins, so the order of the loops is the order of preference: bundle, then the
    // name as written before the one with the usual folder, then the whole name before the
    // shortened one. The whole name helps when a dot in it is not the start of an ending.
    for (std::string_view bundle : bundles)
        for (std::string name : {std::string(rest), std::string(folderOf(wanted)).append(rest)})
            for (std::string key :
                 {std::string(bundle) + ":" + engine::Text::lower(name), keyOf(bundle, name)}) {
                auto [from, to] = items_.equal_range(key);
                for (auto i = from; i != to; ++i)
                    if (i->second.isA(wanted)) return &i->second;
            }
    return nullptr;
}

std::string Catalogue::didYouMean(std::string_view home, const std::string& path, const Type& wanted) const {
    std::string bundle(engine::AssetLink{path}.parts().first);
    std::vector<std::string> paths;
    for (auto& [key, item] : items_) {
        bool isSeen = bundle.empty() ? item.bundle == home || item.bundle == Assets::builtInName
                                     : item.bundle == bundle;
        if (!isSeen || !item.isA(wanted)) continue;
        std::string_view name = item.path, folder = folderOf(wanted);
        if (name.starts_with(folder)) name.remove_prefix(folder.size());
        // The key is only used for its length here, so the suggestion keeps its capitals:
        // "sounds/Click.wav" is offered as "Click" where an AudioClip is wanted.
        paths.push_back((bundle.empty() ? "" : bundle + ":") +
                        std::string(name.substr(0, engine::Pack::key(name).size()))); // without its ending
    }
    return game::StringTools::didYouMean(path, paths);
}

std::vector<std::string> Catalogue::popups() const {
    std::vector<std::string> names;
    for (auto& [key, item] : items_)
        if (std::string name = item.popup(); !name.empty()) names.push_back(name);
    return names;
}

}
