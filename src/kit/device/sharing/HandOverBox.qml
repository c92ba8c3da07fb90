import QtQuick
import News.Kit

// The headline, the notice and the two buttons around what is handed over.
Rectangle {
    id: box

    required property HandOverSheet sheet
    default property alias content: place.data

    height: column.height
    radius: 12
    color: Colors.bar

    Column {
        id: column

        width: parent.width
        topPadding: 16

        PlainText {
            anchors.horizontalCenter: parent.horizontalCenter
            text: box.sheet.title
            color: "black"
            font { pixelSize: 17; bold: true }
        }
        PlainText {
            width: parent.width
            padding: 12
            topPadding: 6
            text: box.sheet.notice
            color: Colors.quietText
            font.pixelSize: 12
            wrapMode: Text.Wrap
            horizontalAlignment: Text.AlignHCenter
        }
        Item {
            id: place

            x: 12
            width: parent.width - 24
            height: childrenRect.height
        }
        Item { width: 1; height: 14 }
        Hairline { thickness: 0.5; color: Colors.strongLine }
        Row {
            SheetButton {
                width: column.width / 2
                text: "取消"
                onTapped: box.sheet.cancel()
            }
            SheetButton {
                width: column.width / 2
                text: "复制"
                font.bold: true
                onTapped: box.sheet.copy()

                Hairline { vertical: true; thickness: 0.5; color: Colors.strongLine }
            }
        }
    }
}
