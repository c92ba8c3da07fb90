import QtQuick
import News.Core
import News.Account

// The tick below a registration form, and the way to the text that it is about.
Row {
    id: row

    required property UsageAgreement agreement

    FormTick {
        objectName: "agreement tick"
        text: "我已阅读并同意"
        ticked: row.agreement.isReadProtocol
        onClicked: row.agreement.toggle()
    }
    FormLink {
        text: "《使用协议》"
        onClicked: row.agreement.showZenvorProtocol()
    }
}
