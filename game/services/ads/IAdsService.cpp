#include "game/services/ads/IAdsService.h"

#include "game/link/analytics/GoogleAnalyticsWrapper.h"
#include "game/link/profile/ProfileOperations.h"

void AdsServiceExtensions::ReportGAEvent(const IAdsService&, GAEvent::Subject network, GAEvent::Action result, GAEvent::Label zone) {
    GoogleAnalyticsWrapper::LogEvent(CustomEventHitBuilder()
                                         .SetParameter(GAEvent::Category::Advertisement)
                                         .AddTo<GAEvent::Category>(network)
                                         .SetParameter(result)
                                         .SetParameter(zone)
                                         .SetValue(ProfileInfo::Level()));
}
