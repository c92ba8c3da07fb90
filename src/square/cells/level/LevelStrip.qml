pragma ComponentBehavior: Bound

import QtQuick
import News.Kit
import News.Square

// The crowns, suns, moons and stars of a level, in one row. It never cuts them off.
Item {
    id: strip

    // As decimal text.
    property string level

    objectName: "levelIcons"
    implicitWidth: 15 * icons.count
    implicitHeight: 19

    Repeater {
        id: icons

        model: LevelIcons.pictures(strip.level)
        delegate: PlainText {
            required property int index
            required property string modelData

            objectName: modelData
            x: 15 * index
            y: 5
            width: 14
            height: 14
            text: LevelIcons.sign(modelData)
            font { family: "Noto Color Emoji"; pixelSize: 12 }
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
        }
    }
}
