#pragma once

#include <string_view>

// The programs that run on the graphics chip. Some parts depend on macros such as SHADOWS, which SolidDrawer::ProgramFor defines.
namespace ShaderSources {

extern const std::string_view Frame;  // precedes all but Shadow and Flat; must match FrameBlock in SolidDrawer.cpp

extern const std::string_view SolidVertex, SolidFragment;
extern const std::string_view PlainVertex, PlainFragment;    // not lit
extern const std::string_view ShadowVertex, ShadowFragment;  // depth only
extern const std::string_view OutlineVertex, OutlineFragment;
extern const std::string_view SkyVertex, SkyFragment;
extern const std::string_view ScanFragment;              // a band of light at some distance, over the finished picture; used with SkyVertex
extern const std::string_view FlatVertex, FlatFragment;  // sprites and particles

}
