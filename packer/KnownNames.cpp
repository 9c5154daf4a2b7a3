/*
 * Tells whether a name that an author wrote exists, and words the complaint when it doesn't. The
 * constructor takes the lists that the program and the catalogue know already; addRow and add
 * bring the others while content is read, so a check is only right once they have all come. Assets
 * are looked up in the catalogue itself, which has to outlive this object.
 */
#include "packer/KnownNames.h"

#include "core/ports/IStartService.h"
#include "core/util/StringTools.h"
#include "engine/assets/Assets.h"
#include "engine/scene/SceneNode.h"
#include "models/elements/InGameModelsCollection.h"

namespace packer {

using engine::Assets;
using engine::Type;

KnownNames::KnownNames(const Catalogue& assets) : assets_(assets), names_{{"popups", assets.popups()}} {
    for (const Type* type : Type::of<game::IStartService>().subtypes())
        names_["services"].push_back(type->name());
    for (auto& block : game::InGameModelsCollection::instance().getTypeModelCollection<game::BlockModel>())
        names_["blocks"].push_back(block->view);
}

void KnownNames::addRow(const std::string& database, const std::string& table, const std::string& name) {
    if (database == "gems" && (table == "resources" || table == "products")) names_[table].push_back(name);
}

bool KnownNames::has(const std::string& list, const std::string& name) const {
    if (list == "assets") { // "bundle:path"; those of portions lie among the built-in ones
        static const std::string builtIn = std::string(Assets::builtInName) + ":";
        std::string path = name.starts_with(builtIn) ? name.substr(builtIn.size()) : name;
        return assets_.find(Assets::builtInName, path, Type::of<engine::Object>());
    }
    // A service passes as a listed one, as a type that is a Scriptlet, or, when no type has its
    // name, as the path of a built-in SceneNode.
    auto known = names_.find(list);
    if (known != names_.end() && std::ranges::count(known->second, name)) return true;
    if (list != "services") return false;
    const Type* component = Type::find(name);
    return component ? component->isA(Type::of<engine::Scriptlet>())
                     : assets_.find(Assets::builtInName, name, Type::of<engine::SceneNode>()) != nullptr;
}

std::string KnownNames::complaint(const std::string& list, const std::string& name) const {
    // For popups only what follows the last slash counts: "shop/Offer" is sought as "Offer", and
    // without a slash the name stays whole.
    std::string shortName = list == "popups" ? name.substr(name.rfind('/') + 1) : name;
    if (has(list, shortName)) return "";
    auto known = names_.find(list);
    // The list's last letter goes, so "products" gives "there is no product …".
    return "there is no " + list.substr(0, list.size() - 1) + " " + name +
           (known == names_.end() ? "" : game::StringTools::didYouMean(shortName, known->second));
}

void KnownNames::check(const std::string& list, const std::string& name, const Place& place,
                       Problems& problems) const {
    if (auto found = complaint(list, name); !found.empty()) problems.error(place, found);
}

}
