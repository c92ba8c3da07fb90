import QtQuick
import News.Kit
import News.Core
import News.Coins

// The header: who, how many coins, and the ways to more of them and to money.
Rectangle {
    id: header

    required property MainCell cell
    required property color tint
    required property bool running

    width: 320
    height: 155
    color: Colors.ground

    Tappable {
        id: user

        width: 84
        height: 118
        objectName: "coin user"
        Accessible.name: header.cell.guest ? "登录" : header.cell.name
        enabled: header.cell.guest
        onTapped: header.cell.clickToLand()

        Rectangle {
            x: 14
            y: 16
            width: 60
            height: 60
            radius: 5
            color: "white"
            border.color: Colors.outline

            Picture {
                anchors { fill: parent; margins: 3 }
                address: header.cell.headImage
                placeholder: "person"
            }
        }
        PlainText {
            x: 4
            y: 82
            width: 80
            text: header.cell.guest ? "点击登录" : header.cell.name
            color: header.cell.guest ? header.tint : Colors.text
            font.pixelSize: 13
            maximumLineCount: 1
            elide: Text.ElideRight
            horizontalAlignment: Text.AlignHCenter
        }
    }
    Column {
        x: 94
        y: 14
        width: 150
        spacing: 6

        Row {
            spacing: 4

            Icon { y: 4; glyph: "monetization_on"; size: 22; color: "#f7b500" }
            PlainText {
                objectName: "balance"
                width: 124
                height: 30
                text: header.cell.balance
                color: "#e5533d"
                font { pixelSize: 25; bold: true }
                fontSizeMode: Text.HorizontalFit
                verticalAlignment: Text.AlignVCenter
            }
        }
        PlainText {
            width: parent.width
            text: "今日收入：" + header.cell.todayIncome
            color: Colors.softText
            font.pixelSize: 13
            minimumPixelSize: 9
            fontSizeMode: Text.HorizontalFit
        }
        PlainText {
            text: "昨日排名：" + header.cell.rank
            visible: header.cell.rank !== ""
            color: Colors.softText
            font.pixelSize: 13
        }
        PlainText {
            text: header.cell.frozen
            visible: text !== ""
            color: Colors.quietText
            font.pixelSize: 12
        }
    }
    Column {
        x: 248
        y: 20
        spacing: 12

        HeaderButton { text: "充值"; tint: header.tint; onTapped: header.cell.clickToCharge() }
        HeaderButton { text: "提现"; tint: header.tint; onTapped: header.cell.clickToCash() }
    }
    Rectangle {
        y: 127
        width: 320
        height: 28
        color: "#fff8e6"

        Icon { x: 8; anchors.verticalCenter: parent.verticalCenter; glyph: "campaign"; size: 17; color: "#f08a24" }
        WinnersTicker {
            x: 30
            width: 282
            height: parent.height
            texts: header.cell.ticker
            running: header.running
        }
    }
}
