// A link from one entity to another: stored as an id (-1: none), resolved once all entities are loaded. It ends when
// the other one is removed.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

template<class T> class ModelLink {
public:
    int id() const {
        if (isRemoved()) return -1;
        auto model = model_.lock();
        return model ? model->id : id_;
    }
    std::shared_ptr<T> get() const { return isRemoved() ? nullptr : model_.lock(); }

    // Both mark the owner as Modified.
    void setId(GEModel& owner, int id) {
        if (get()) throw Error("the id of a linked entity can't be set");
        if (id == this->id()) return;
        owner.setStatus(GEModel::GEMStatus::Modified);
        *this = {};
        id_ = id;
    }
    void set(GEModel& owner, const std::shared_ptr<T>& model) {
        if (model == get()) return;
        if (model && *model->isRemoved()) throw Error("a removed entity can't be linked");
        owner.setStatus(GEModel::GEMStatus::Modified);
        model_ = model;
        id_ = model ? model->id : -1;
        isRemoved_ = model ? model->isRemoved() : nullptr;
    }

private:
    bool isRemoved() const { return isRemoved_ && *isRemoved_; }

    int id_ = -1;
    std::weak_ptr<T> model_;
    std::shared_ptr<const bool> isRemoved_;
};

}
