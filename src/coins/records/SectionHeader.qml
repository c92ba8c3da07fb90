import QtQuick
import News.Kit
import News.Core
import News.Coins

// A month with its two totals. A tap opens it, unless both are nothing.
Tappable {
    id: header

    required property coinMonth month

    width: 320
    height: 36
    enabled: month.hasTrades
    color: Colors.lightGround
    pressedColor: Colors.pressed
    objectName: "month " + month.month
    Accessible.name: month.month
    onDoubleClicked: {} // counts as one tap, which does not close again what it has opened

    PlainText {
        x: 12
        width: 68
        height: parent.height
        text: header.month.month
        elide: Text.ElideRight
        font { pixelSize: 15; bold: true }
        verticalAlignment: Text.AlignVCenter
    }
    MonthTotal { x: 84; name: "收入"; coins: header.month.earned }
    MonthTotal { x: 190; name: "支出"; coins: header.month.spent }
    Icon {
        x: 292
        height: parent.height
        size: 20
        glyph: header.month.open ? "expand_less" : "expand_more"
        color: Colors.faintSign
        visible: header.month.hasTrades
    }
    Hairline { y: parent.height - 1 }
}
