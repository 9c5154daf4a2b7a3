// Lists of models by their type, in order of insertion.
//
//   GEModelMap news;
//   news.add(levels);                                  a vector of shared_ptr<LvlModel>
//   for (auto& level : news.getModels<LvlModel>()) …
#pragma once

#include "data/entities/GEModel.h"
#include "engine/base/OrderedMap.h"

namespace game {

// Each list stands under the exact type it was added as, so getModels of a base type doesn't
// gather the lists of derived ones.
template<class Model> class ModelsByType
    : public OrderedMap<const Type*, std::vector<std::shared_ptr<Model>>> {
public:
    using OrderedMap<const Type*, std::vector<std::shared_ptr<Model>>>::OrderedMap;

    // Creates the list of T if need be, even for an empty vector. A model added twice is listed
    // twice.
    template<class T> void add(const std::vector<std::shared_ptr<T>>& models) {
        auto& list = (*this)[&Type::of<T>()];
        list.insert(list.end(), models.begin(), models.end());
    }

    template<class T> std::vector<std::shared_ptr<T>> getModels() const {
        std::vector<std::shared_ptr<T>> models;
        // Uses find because a look-up must not create a list. Models in it that are no T are left
        // out.
        if (auto list = this->find(&Type::of<T>()); list != this->end())
            for (auto& model : list->second)
                if (auto fitting = std::dynamic_pointer_cast<T>(model)) models.push_back(std::move(fitting));
        return models;
    }
};

using ModelMap = ModelsByType<BaseModel>;
using GEModelMap = ModelsByType<GEModel>;

}
