package expo.modules.tavrinnotifications

import android.app.NotificationChannel
import android.app.NotificationManager
import android.os.Build
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Opens the app's channel at its start: a payment request has to pop up, not only wait in the list. */
class TavrinNotificationsModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("TavrinNotifications")

    OnCreate {
      if (Build.VERSION.SDK_INT < Build.VERSION_CODES.O) return@OnCreate
      val context = appContext.reactContext ?: return@OnCreate
      // People see the name in the phone's settings, where the app's own says enough in any language.
      val name = context.applicationInfo.loadLabel(context.packageManager)
      val channel = NotificationChannel(CHANNEL, name, NotificationManager.IMPORTANCE_HIGH)
      context.getSystemService(NotificationManager::class.java).createNotificationChannel(channel)
    }
  }

  companion object {
    /** `firebase.json` names it for the messages that the server sends. */
    private const val CHANNEL = "tavrin"
  }
}
