import QtQuick
import News.Square

// The ground of a band, which takes its tap.
PostTarget {
    objectName: "band:" + record.text
    color: PostColors.band
    pressedColor: PostColors.pressedBand
}
