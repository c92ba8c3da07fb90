import QtQuick
import News.Kit

// A thin line across its parent. It takes one point of room and is drawn in whole pixels of the device, at least
// one: so it never vanishes, and is equally thick wherever it stands.
Rectangle {
    id: line

    property bool vertical: false
    // In points, where the screen is fine enough.
    property real thickness: 1
    readonly property real drawn: Math.max(1, Math.floor(thickness * Screen.devicePixelRatio)) / Screen.devicePixelRatio

    width: vertical || !parent ? 1 : parent.width - x
    height: vertical && parent ? parent.height - y : 1
    color: Colors.line
    // Drawing without a graphics card paints the ground of an opaque line anew, and the line itself not.
    opacity: 0.999
    // Not by its size: drawing without a graphics card rounds that up to whole points.
    transform: Scale { xScale: line.vertical ? line.drawn : 1; yScale: line.vertical ? 1 : line.drawn }
}
