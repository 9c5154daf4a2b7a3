// A small value that belongs to the player: its name is the key, its text is in its user data.
#pragma once

#include "data/entities/GEUserData.h"

namespace game {

class PersistentPrefModel : public GEModel {
public:
    using GEModel::GEModel;
    static void describe(Describe<PersistentPrefModel>&);
};

class PersistentPrefUserData : public GEUserData {
public:
    using GEUserData::GEUserData;

    static constexpr const char* dataFieldName = "data";
    GEUDFieldString data{*this, dataFieldName};

    static void describe(Describe<PersistentPrefUserData>&);
};

}
