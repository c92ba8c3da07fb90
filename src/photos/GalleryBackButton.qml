import QtQuick
import News.Kit
import News.Core

// The way out of a photo set, at the left end of a bar.
Tappable {
    y: 20
    width: 65
    height: 44
    objectName: "back"

    NamedPicture { x: 12; y: 11; width: 22; height: 22; name: "top-fanhuinew" }
}
