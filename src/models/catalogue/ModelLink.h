// A link from one entity to another: stored as an id (-1: none), resolved once all entities are loaded. It ends when
// the other one is removed.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

template<class T> class ModelLink {
public:
    int id() const {
        auto model = model_.lock();
        return !model ? id_ : isThere(*model) ? model->id : -1;
    }
    std::shared_ptr<T> get() const {
        auto model = model_.lock();
        return model && isThere(*model) ? model : nullptr;
    }

    // Both mark the owner as Modified.
    void setId(GEModel& owner, int id) {
        if (get()) throw Error("the id of a linked entity can't be set");
        if (id == id_) return;
        owner.setStatus(GEModel::GEMStatus::Modified);
        id_ = id;
    }
    void set(GEModel& owner, const std::shared_ptr<T>& model) {
        if (model == get()) return;
        if (model && !isThere(*model)) throw Error("a removed entity can't be linked");
        owner.setStatus(GEModel::GEMStatus::Modified);
        model_ = model;
        id_ = model ? model->id : -1;
    }

private:
    static bool isThere(const GEModel& model) {
        return model.status() != GEModel::GEMStatus::Removed && model.status() != GEModel::GEMStatus::Hidden;
    }

    int id_ = -1;
    std::weak_ptr<T> model_;
};

}
