import QtQuick
import News.Core
import News.Chat

// A service scene or a group: its picture, its name, and an arrow.
ChatCell {
    nameSize: 18
    nameRoom: 180

    RowArrow {}
}
