import QtQuick
import News.Core

// A row in the list of one author's items: says how many people have seen it.
NewsCell {
    height: 80
    strip: []
    pictureSize: Qt.size(60, 44) // the line of marks is long, and runs on below it
    ending: record.viewCount + "人看过"
}
