/*
 * Each new field enters its own address in its owner's list.
 */
#include "data/entities/GEUDField.h"

#include "data/entities/GEUserData.h"

namespace game {

GEUDField::GEUDField(GEUserData& owner, std::string name) : name_(std::move(name)) {
    owner.fields_.push_back(this);
}

}
