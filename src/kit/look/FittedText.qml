import QtQuick
import News.Kit

// Draws no more of its words than there can be to see, for laying them out takes time. PlainText stands on it,
// and calls the words its text.
Text {
    property string words
    property bool whole: false // however long they are: for the app's own

    text: whole || words.length <= 50 ? words : LabelWords.fitting(words, wrapMode === Text.NoWrap ? 1 : maximumLineCount)
    textFormat: Text.PlainText
}
