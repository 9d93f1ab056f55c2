# The system libraries that the folders link, as imported targets: PkgConfig::SDL2 and so on.
find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

function(system_library target)
    pkg_check_modules(${target} REQUIRED IMPORTED_TARGET GLOBAL ${ARGN})
endfunction()

system_library(SDL2 sdl2)
system_library(GLES glesv2)
system_library(BULLET bullet-float64)
system_library(OPENAL openal)
system_library(VORBIS vorbisfile)
system_library(VORBISENC vorbisenc vorbis ogg)
system_library(FLUIDSYNTH fluidsynth)
system_library(FREETYPE freetype2)
system_library(PNG libpng)
system_library(RSVG librsvg-2.0)
set_property(TARGET PkgConfig::RSVG PkgConfig::FLUIDSYNTH PROPERTY INTERFACE_COMPILE_OPTIONS "")  # -pthread would refuse the precompiled header
system_library(STB stb)
system_library(PUGIXML pugixml)
system_library(CURL libcurl)
system_library(CRYPTO libcrypto)
system_library(SQLITE sqlite3)
system_library(MICROHTTPD libmicrohttpd)
system_library(HTTPLIB cpp-httplib)
system_library(GTEST gtest)
system_library(BENCHMARK benchmark)

# Recast and Detour come without a package description.
add_library(Recast INTERFACE)
target_include_directories(Recast SYSTEM INTERFACE /usr/include/recastnavigation)
target_link_libraries(Recast INTERFACE Recast_link)
add_library(Recast_link INTERFACE)
target_link_libraries(Recast_link INTERFACE -lRecast -lDetour -lDetourTileCache)

find_file(INSTRUMENTS MuseScore_General_Lite.sf3 PATHS /usr/share/sounds/sf3 REQUIRED)
find_file(CONDENSED_FONT RobotoCondensed-Bold.ttf PATHS /usr/share/fonts/truetype/roboto/unhinted REQUIRED)
find_file(IDEOGRAPH_FONT wqy-microhei.ttc PATHS /usr/share/fonts/truetype/wqy REQUIRED)
