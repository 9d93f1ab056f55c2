#pragma once
#include "servers/gameserver/catalogue/Catalogue.h"

// The catalogue files that are no shops. Their results are, in part, sections of the document that the game reads.
Rules ReadRules(const Section& file, const Section& earningsFile);
std::vector<MapEntry> ReadMaps(const Section& file);
Json ReadMatchmaking(const Section& file);
Json ReadBots(const Section& file, std::vector<Json>& names);
