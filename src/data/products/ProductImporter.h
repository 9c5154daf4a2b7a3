// Brings the products that people write (ProductText, content/products/*.products) into the tables of the shipped
// database that ProductModel and its links are read from.
#pragma once

#include "core/game.h"
#include "data/products/ProductText.h"
#include "engine/assets/Importer.h"

namespace game {

class ProductImporter : public engine::Importer {
public:
    std::vector<std::string> endings() const override { return {".products"}; }
    std::vector<Table> tables() const override;
    Result read(const std::string&, const std::string&) override { return {}; } // names are seen together
    void join(std::vector<File>& files, const Content& content) override;

    static void describe(Describe<ProductImporter>&);
};

}
