// The registry of the built-in element models, by id from 0 to 318. Only copies are handed out.
#pragma once

#include "models/elements/BlockModel.h"

namespace game {

class InGameModelsCollection {
public:
    static const InGameModelsCollection& instance();

    // Null when there is none.
    std::shared_ptr<BaseModel> getModel(int id) const;
    std::shared_ptr<GridObjectModel> getModel(std::string_view view) const; // the first with this view
    std::vector<std::shared_ptr<GridObjectModel>> getModelsByView(std::string_view view) const;

    // All of a class or one derived from it, in the order of their ids.
    template<class T> std::vector<std::shared_ptr<T>> getTypeModelCollection() const {
        std::vector<std::shared_ptr<T>> found;
        for (auto& model : models_)
            if (std::dynamic_pointer_cast<T>(model))
                found.push_back(std::static_pointer_cast<T>(model->clone()));
        return found;
    }

    // The view of the block that stands for the given one in another colour; empty when there is none.
    std::string getFixedBlockModelView(const BlockModel& originModel, int linkBit) const;

    // The view of the goal for which an element with this view counts: any box for boxes. Its own if it has no family.
    const std::string& countsAs(const std::string& view) const;

    // What an element is on the simulated board, in the numbers of level/adaptive/simulation/Codes.h. A block without a
    // code of its own stands there as its colour, or else as a wall.
    struct Simulated {
        int block = 0;      // 0: it only covers or accompanies others
        int covers = 0;     // its bits on a block
        int ground = 0;     // its bits on a cell
        int livesFrom = -1; // the first of these bits that counts its lives, or none
        int goal = 0;       // what a level that collects it asks for; 0: nothing that the simulation knows
    };
    Simulated simulated(const GridObjectModel& element) const;

private:
    InGameModelsCollection();
    std::vector<std::shared_ptr<BaseModel>> models_; // by id
    std::unordered_map<std::string, std::string> families_;
    std::unordered_map<std::string, Simulated> simulated_; // by view
};

}
