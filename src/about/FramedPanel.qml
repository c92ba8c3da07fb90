import QtQuick
import News.Kit

// A white panel with a thin frame, a little narrower than the page.
Rectangle {
    x: 7
    width: 306
    radius: 5
    color: "white"
    border.color: Colors.edge
}
