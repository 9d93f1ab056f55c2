#pragma once

#include <string_view>

// The programs that run on the graphics chip. What they leave out unless it is defined, such as SHADOWS, SolidDrawer::ProgramFor lists.
namespace ShaderSources {

extern const std::string_view Frame;  // stands before all but Shadow and Flat; the values match FrameBlock in SolidDrawer.cpp

extern const std::string_view SolidVertex, SolidFragment;
extern const std::string_view PlainVertex, PlainFragment;    // without light
extern const std::string_view ShadowVertex, ShadowFragment;  // depth only
extern const std::string_view OutlineVertex, OutlineFragment;
extern const std::string_view SkyVertex, SkyFragment;
extern const std::string_view ScanFragment;              // comes with SkyVertex; see ImagePass
extern const std::string_view FlatVertex, FlatFragment;  // sprites and particles

}
