#pragma once
#include "servers/gameserver/catalogue/Catalogue.h"

// Reads the catalogue files that aren't shops. Parts of the results are sections of the document that the game reads.
Rules ReadRules(const Section& file, const Section& earningsFile);
std::vector<MapEntry> ReadMaps(const Section& file);
Json ReadMatchmaking(const Section& file);
Json ReadBots(const Section& file, std::vector<Json>& names, std::vector<std::string>& doubts);
