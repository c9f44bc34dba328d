#pragma once

#include <utility>
#include <vector>

#include "tools/pack/Packing.h"

using NamedFiles = std::vector<std::pair<std::string, std::string>>;

// Writes packages/NAME.zip if its files have changed. Gives its version, which is then a higher one.
int WriteArchive(Packing& packing, const std::string& name, const NamedFiles& files);

// Tells the packing which restaurants are not part of the game: its paths depend on it.
void FindDownloadedRestaurants(Packing& packing);

// What the pack tool does, in this order. Each step makes again only what has changed.
void PackArt(Packing& packing);          // drawings into atlases
void PackSounds(Packing& packing);       // recipes into what is heard
void PackData(Packing& packing);         // tables and levels, enciphered
void PackCopies(Packing& packing);       // screens, texts and the like, as they are
void PackFonts(Packing& packing);        // those of the machine
void PackBundles(Packing& packing);      // several assets in one file
void PackRestaurants(Packing& packing);  // the archives of downloaded restaurants, and their versions
void PackMiniGames(Packing& packing);    // the archives of mini-games, and their versions
void PackPhotos(Packing& packing);       // pictures that the game server gives out
void PackPackages(Packing& packing);     // other archives for the game server

// Restaurants that the list would show without a name or a picture, or that could not be played.
void CheckRestaurants(Packing& packing);
// Reads every screen, puppet and table as the game will, and asks for each sprite that they name. The screens
// come first: they say where sprites are.
void CheckScreens(Packing& packing);
void CheckPuppets(Packing& packing);
void CheckTables(Packing& packing);
// Terms of the screens, of the tables and of each language.
void CheckTexts(Packing& packing);
// Has CheckTexts look for a term that is named at a place of the content.
void UseTerm(const std::string& term, const std::string& place);
