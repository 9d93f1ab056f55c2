#pragma once

#include <string_view>

// The programs that run on the graphics chip. Parts of them are only there where a word such as SHADOWS is defined;
// SolidDrawer::ProgramFor lists these words.
namespace ShaderSources {

extern const std::string_view Frame;  // stands before all but Shadow and Flat; the values match FrameBlock in SolidDrawer.cpp

extern const std::string_view SolidVertex, SolidFragment;
extern const std::string_view PlainVertex, PlainFragment;    // without light
extern const std::string_view ShadowVertex, ShadowFragment;  // depth only
extern const std::string_view OutlineVertex, OutlineFragment;
extern const std::string_view SkyVertex, SkyFragment;
extern const std::string_view ScanFragment;  // a band of light at some distance, over the finished picture; comes with SkyVertex
extern const std::string_view FlatVertex, FlatFragment;  // sprites and particles

}
