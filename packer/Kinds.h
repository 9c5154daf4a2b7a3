// How authored files of each kind become assets.
#pragma once

#include "packer/Work.h"

namespace packer {

// How authored files of a kind become assets. Each function packs one file into `work`.
using Packing = void (*)(Work& work);

// By the file's ending; null when nothing reads it.
Packing findPacking(const std::string& file);

// For a file of the game's own kinds; null for others.
std::unique_ptr<engine::Importer> makeImporter(const std::string& file);
// The tables that these bring along.
std::vector<engine::Importer::Table> importedTables();

void packPicture(Work& work);  // .svg, .png
void packPictures(Work& work); // sprites.yaml with all pictures of its folder
void packWrittenSound(Work& work);
void packScore(Work& work); // music, as .ogg
void packVideo(Work& work);
void packClip(Work& work);
void packController(Work& work);
void packStock(Work& work);  // stock.csv: a controller for each name
void packDoll(Work& work);   // a jointed person: a blueprint with its pictures
void packMoves(Work& work);  // moves.tsv: clips for all dolls of its folder
void packIsland(Work& work); // the names of its things, and how far the quests have brought them

}
