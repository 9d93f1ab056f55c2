#pragma once

#include "engine/base/Enum.h"

// The scenes, with the numbers that the game server and the battle rooms use for them. Names that begin with "scnh" are hangars; all others
// are battle maps, except LoadingScene. random_map stands for any battle map. A name keeps its number even if its scene no longer exists.
ENUM(MapId, LoadingScene = 0, scnh_dv_standart = 1, Battle_SciFiArena = 2, Battle_White_polygon = 3, scnh_ql_standart = 4,
     Battle_PowerPlant = 5, Battle_Perron = 6, Battle_Dome = 7, scnh_dv_premium = 8, scnh_ql_premium = 9, scnh_pz_standart = 10,
     scnh_pz_premium = 11, scnh_ov_standart = 12, scnh_ov_premium = 13, scnh_rj_standart = 14, scnh_rj_premium = 15, scnh_hv_standart = 16,
     scnh_hv_premium = 17, scnh_mk_standart = 18, scnh_mk_premium = 19, Battle_Cubism = 20, scnh_ys_standart = 21, scnh_ys_premium = 22,
     scnh_ng_standart = 23, scnh_ng_premium = 24, scnh_zk_standart = 25, scnh_zk_premium = 26, scnh_ks_standart = 27, scnh_ks_premium = 28,
     scnh_ys_standart_ny = 29, scnh_ys_premium_ny = 30, Battle_SciFiArenaNew = 50, Battle_SpacePort = 51, scnb_mars = 101, scnb_moon = 102,
     scnb_outpost = 103, scnb_snow = 104, scnb_desert = 105, scnb_hive = 106, scnb_crystallvalley = 107, scnb_building17 = 108,
     scnb_redsands = 109, scnb_farm = 201, scnb_city = 202, scnb_oasis = 203, scnb_island = 204, scnb_ravine = 205, scnb_ov_tutorial = 300,
     scnb_ov_aurora = 301, scnb_ov_blueabyss = 302, scnb_ov_infinity = 303, scnb_zk_arena = 401, scnb_zk_arizona = 402, scnb_zk_korea = 403,
     scnb_zk_siberia = 404, scnb_zk_sinai = 405, scnb_zk_wintercity = 406, scnb_zk_park = 407, scnb_hv_island = 501, scnb_hv_mohave = 502,
     scnb_hv_nyday = 503, scnb_hv_mountain = 504, scnb_mk_1 = 601, scnb_mk_2 = 602, scnb_mk_3 = 603, scnb_mk_4 = 604, scnb_ys_1 = 701,
     scnb_ys_2 = 702, scnb_ys_3 = 703, scnb_ys_4 = 704, scnb_ys_5 = 705, scnb_ys_6 = 706, scnb_ys_7 = 707, scnb_ys_8 = 708, scnb_ys_9 = 709,
     scnb_ys_10 = 710, scnb_ng_arizona = 801, scnb_ng_siberia = 802, scnb_ng_sinai = 803, scnb_ng_korea = 806, scnb_ng_wintercity = 807,
     scnb_ks_coast = 901, scnb_ks_dubai = 902, scnb_ks_iraq = 903, scnb_ks_ural = 904, scnb_ks_vulcan = 905, random_map = 1000)
