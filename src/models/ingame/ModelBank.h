// The models of a running level by id. Equal models share an id; of two with the same id the first counts.
#pragma once

#include "models/elements/BlockModel.h"
#include "models/elements/BlockModelComparisonMask.h"

namespace game {

template<class T> class ModelBank {
public:
    using Model = std::shared_ptr<T>;

    explicit ModelBank(std::vector<Model> models) : modelsList_(std::move(models)) {
        for (auto& model : modelsList_) {
            if (!getModelFromBank(*model)) distinct_.push_back(model);
            modelById_.emplace(model->id, model);
            maxId_ = std::max(maxId_, model->id);
        }
    }

    const std::vector<Model>& getModelsList() const { return modelsList_; }

    // Gives the id of an equal model that is there already; otherwise the model gets a new one.
    int addModel(const Model& model) {
        if (auto known = getModelFromBank(*model)) return known->id;
        model->id = ++maxId_;
        distinct_.push_back(model);
        modelsList_.push_back(model);
        modelById_[model->id] = model;
        return model->id;
    }

    // Null when there is none.
    Model getModelById(int id) const {
        auto found = modelById_.find(id);
        return found == modelById_.end() ? nullptr : found->second;
    }
    Model getModelFromBank(const T& model) const {
        return getModelByPredicate([&](const T& one) { return isSame(model, one); }, distinct_);
    }
    template<class Fits> Model getModelByPredicate(const Fits& fits) const {
        return getModelByPredicate(fits, modelsList_);
    }

protected:
    const std::vector<Model>& distinct() const { return distinct_; }

private:
    template<class Fits>
    static Model getModelByPredicate(const Fits& fits, const std::vector<Model>& models) {
        auto found = std::ranges::find_if(models, [&](auto& model) { return fits(*model); });
        return found == models.end() ? nullptr : *found;
    }
    static bool isSame(const T& a, const T& b) {
        if constexpr (std::derived_from<T, GridObjectModel>)
            return a.isSame(b);
        else
            return a.equals(b);
    }

    std::vector<Model> modelsList_, distinct_;
    std::unordered_map<int, Model> modelById_;
    int maxId_ = 0;
};

class BlockModelBank : public ModelBank<BlockModel> {
public:
    using ModelBank::ModelBank;

    Model getModelByView(std::string_view view) const; // the last with this view
    // Those that equal the given one in the mask's properties.
    std::vector<Model> getBlockModelsFromBank(const BlockModel& blockModel,
                                              const BlockModelComparisonMask& mask) const;
};

}
