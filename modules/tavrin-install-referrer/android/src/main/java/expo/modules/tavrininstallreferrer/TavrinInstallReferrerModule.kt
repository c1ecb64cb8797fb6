package expo.modules.tavrininstallreferrer

import com.android.installreferrer.api.InstallReferrerClient
import com.android.installreferrer.api.InstallReferrerClient.InstallReferrerResponse
import com.android.installreferrer.api.InstallReferrerStateListener
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import kotlinx.coroutines.suspendCancellableCoroutine
import kotlin.coroutines.resume

/** Gives what the app store remembers of the link that led to this installation. */
class TavrinInstallReferrerModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("TavrinInstallReferrer")

    // Null on a phone without an app store that tells.
    AsyncFunction("read") Coroutine { ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val store = InstallReferrerClient.newBuilder(context).build()
      try {
        if (connect(store)) store.installReferrer.installReferrer else null
      } finally {
        store.endConnection()
      }
    }
  }

  private suspend fun connect(store: InstallReferrerClient) =
    suspendCancellableCoroutine<Boolean> { waiting ->
      // The store may call more than once, and only the first answer can be given.
      fun answer(isConnected: Boolean) {
        if (waiting.isActive) waiting.resume(isConnected)
      }
      store.startConnection(object : InstallReferrerStateListener {
        override fun onInstallReferrerSetupFinished(responseCode: Int) =
          answer(responseCode == InstallReferrerResponse.OK)

        override fun onInstallReferrerServiceDisconnected() = answer(false)
      })
    }
}
