#pragma once

#include <string_view>

// The programs that run on the graphics chip: the files in shaders/, which engine/CMakeLists.txt builds into the game. Some parts depend on
// macros such as SHADOWS, which SolidDrawer::ProgramFor defines.
namespace ShaderSources {

extern const std::string_view SolidVertex, SolidFragment;
extern const std::string_view PlainVertex, PlainFragment;    // not lit
extern const std::string_view ShadowVertex, ShadowFragment;  // depth only
extern const std::string_view OutlineVertex, OutlineFragment;
extern const std::string_view SkyVertex, SkyFragment;
extern const std::string_view ScanFragment;              // a band of light at some distance, over the finished picture; used with SkyVertex
extern const std::string_view FlatVertex, FlatFragment;  // sprites and particles

}
