import QtQuick
import News.Kit

// A quiet sentence that explains a form.
PlainText {
    width: 280
    leftPadding: 2
    color: Colors.quietText
    font.pixelSize: 13
    lineHeight: 1.2
    wrapMode: Text.Wrap
}
