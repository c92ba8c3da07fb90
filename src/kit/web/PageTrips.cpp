/*
 * Matches what the web view reports against remembered claims in a fixed order: expected trip,
 * page's announcement, app's step, request under way. A match uses up any of the first three. The
 * last stays, so that a chain of redirections can build on it.
 */
#include "PageTrips.h"

#include <kit/network/WebAddress.h>

void PageTrips::expect(const PageTrip &trip)
{
    *this = {};
    m_expected = trip;
}

PageTrip PageTrips::identify(const PageNavigation &reported, bool typed, bool redirected)
{
    using Asker = PageNavigation::Asker;
    PageTrip trip{reported};
    const QUrl address(reported.address);
    if (!reported.mainFrame) {
        // Leaves the claims for the main frame's own report.
        trip.navigation.asker = Asker::Frame;
    } else if (m_expected && typed != m_expected->replacesPage &&
               WebAddress::isSamePage(QUrl(m_expected->navigation.address), address)) {
        // An address given to the web view comes back typed, a location.replace() untyped.
        trip = *std::exchange(m_expected, {});
        m_announced.reset();
    } else if (!typed && m_announced && QUrl(m_announced->address) == address) {
        trip.navigation = *std::exchange(m_announced, {});
        if (trip.navigation.isNew()) trip.navigation.kind = reported.kind;
    } else if (!reported.isNew() && !m_step.isEmpty()) {
        m_step.clear();
        trip.navigation.asker = Asker::App;
    } else if (m_underWay && (redirected || !WebAddress::isWeb(address))) {
        trip = redirection(reported);
    } else if (redirected) {
        // Kept so that goAfresh() can repeat the command.
        trip.step = std::exchange(m_step, {}); // to a page that has replaced another
    }
    trip.navigation.address = reported.address;
    trip.navigation.page = reported.page;
    return trip;
}

PageTrip PageTrips::redirection(const PageNavigation &reported) const
{
    PageTrip trip = *m_underWay;
    trip.isRedirection = true;
    trip.granted = trip.isRenewed = trip.navigation.tapped = false;
    // Still the address before this hop: A to B to C gives [A, B], which goAfresh() counts against
    // its limit.
    trip.navigation.redirectedBy += trip.navigation.address;
    if (trip.navigation.isNew()) trip.navigation.kind = PageNavigation::Kind::Other;
    if (!HttpClient::mayFollow(QUrl(trip.navigation.address), QUrl(reported.address))) trip.headers.clear();
    return trip;
}
