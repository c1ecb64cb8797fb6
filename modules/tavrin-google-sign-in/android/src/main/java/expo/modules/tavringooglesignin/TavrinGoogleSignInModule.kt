package expo.modules.tavringooglesignin

import androidx.credentials.CredentialManager
import androidx.credentials.GetCredentialRequest
import androidx.credentials.exceptions.GetCredentialCancellationException
import com.google.android.libraries.identity.googleid.GetSignInWithGoogleOption
import com.google.android.libraries.identity.googleid.GoogleIdTokenCredential
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Lets the person pick one of the phone's Google accounts and gives its identity token. */
class TavrinGoogleSignInModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("TavrinGoogleSignIn")

    AsyncFunction("signIn") Coroutine { clientId: String, nonce: String ->
      val activity = appContext.throwingActivity
      val google = GetSignInWithGoogleOption.Builder(clientId).setNonce(nonce).build()
      val request = GetCredentialRequest.Builder().addCredentialOption(google).build()
      val answer = try {
        CredentialManager.create(activity).getCredential(activity, request)
      } catch (error: GetCredentialCancellationException) {
        throw CodedException("ERR_REQUEST_CANCELED", "No account was picked", error)
      }
      GoogleIdTokenCredential.createFrom(answer.credential.data).idToken
    }
  }
}
