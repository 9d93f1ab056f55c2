#pragma once

#include <string_view>

// The programs that run on the graphics chip. All begin with the block `Frame`, the same for a whole view.
namespace ShaderSources {

extern const std::string_view Frame;  // matches FrameBlock in SolidDrawer.cpp

extern const std::string_view SolidVertex, SolidFragment;    // defines: SHADOWS, CAMOUFLAGE, TEXTURED, CUBE, VAPOUR
extern const std::string_view PlainVertex, PlainFragment;    // without light; defines: TEXTURED, WAVES
extern const std::string_view ShadowVertex, ShadowFragment;  // depth only
extern const std::string_view OutlineVertex, OutlineFragment;
extern const std::string_view SkyVertex, SkyFragment;    // defines: CUBE
extern const std::string_view ScanFragment;              // behind SkyVertex
extern const std::string_view FlatVertex, FlatFragment;  // sprites and particles; defines: TEXTURED

}
