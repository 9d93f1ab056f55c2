#pragma once

namespace ProfileInfo {
void AfterErrorInforming();  // quits
}
