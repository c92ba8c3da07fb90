import QtQuick
import News.Kit
import News.Core
import News.Profile

// Shows the user cell of 我的.
Tappable {
    id: row

    required property MoreUserCell cell
    required property tableStyle style

    objectName: "user row"
    height: 80
    color: style.rowColor
    pressedColor: style.pressedColor
    Accessible.name: "个人信息"

    Hairline { color: Colors.edge }
    Hairline { y: row.height - 1; color: Colors.edge }
    RowPhoto {
        x: 10
        y: 5
        width: 70
        address: row.cell.photo
        placeholder: row.cell.loggedIn ? "touxiang_ico" : "dianjidenglv"
        ground: row.pressed ? row.pressedColor : row.color
    }
    PlainText {
        id: name

        x: 90
        y: row.cell.loggedIn ? 10 : 30
        width: Math.min(implicitWidth, 190)
        height: 18
        text: row.cell.name
        color: row.style.ink
        font.pixelSize: 15
        elide: Text.ElideRight
    }
    NamedPicture {
        x: name.x + name.width + 5
        y: name.y
        width: 15
        height: 15
        name: row.cell.sexPicture
        objectName: "sex:" + row.cell.sexPicture
    }
    PlainText {
        x: name.x
        y: name.y + name.height + 5
        width: 200
        height: 45
        text: row.cell.signature
        color: row.style.ink
        font.pixelSize: 15
        elide: Text.ElideRight
        horizontalAlignment: Text.AlignLeft
        verticalAlignment: Text.AlignVCenter
    }
    RedPoint {
        objectName: "point:reader"
        x: row.cell.alertPoint.x
        y: row.cell.alertPoint.y
        width: row.cell.alertPoint.width
    }
    RowArrow {}
}
