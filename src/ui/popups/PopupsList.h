// Where the template of each popup lies. The packer writes it, from the blueprints below Popups/ in all bundles.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "core/util/PathAndBundleNamePair.h"

namespace game {

struct PopupLink {
    PathAndBundleNamePair link;
    bool showLockGui = false; // the player sees that the popup is on its way
    static void describe(Describe<PopupLink>&);
};

class PopupsList : public SingletonAssetlet<PopupsList> {
public:
    std::vector<PopupLink> popupsInfo;

    // By the part after the last "/". Unknown names give an empty link and a line in the log.
    const PopupLink& getInfoByName(std::string_view name) const;
    bool isPopupExist(std::string_view name) const { return !getInfoByName(name).link.fullPath.empty(); }

    static void describe(Describe<PopupsList>&);
};

}
