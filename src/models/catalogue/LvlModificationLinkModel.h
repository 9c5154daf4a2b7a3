// Says that starting or winning a level applies a modification.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

// Holds the pair of ids for both kinds of link. Which event applies the modification is told by
// the derived type alone, as neither adds a field.
class LvlModificationLinkModel : public GEModel {
public:
    using GEModel::GEModel;

    int lvl = 0, modification = 0; // their ids

    // A link has no id or name of its own to store; its two ids say it all.
    bool hasIdField() const override { return false; }
    bool hasNameField() const override { return false; }

    static void describe(Describe<LvlModificationLinkModel>&);
};

class StartLvlModificationLinkModel : public LvlModificationLinkModel {
public:
    using LvlModificationLinkModel::LvlModificationLinkModel;
    static void describe(Describe<StartLvlModificationLinkModel>&);
};

class WinLvlModificationLinkModel : public LvlModificationLinkModel {
public:
    using LvlModificationLinkModel::LvlModificationLinkModel;
    static void describe(Describe<WinLvlModificationLinkModel>&);
};

}
