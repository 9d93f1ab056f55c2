#pragma once

namespace ProfileInfo {
void AfterErrorInforming();  // spare; quits
}
