package expo.modules.tavrinpaymentkey

import android.security.keystore.KeyGenParameterSpec
import android.security.keystore.KeyPermanentlyInvalidatedException
import android.security.keystore.KeyProperties
import androidx.biometric.BiometricPrompt
import androidx.core.content.ContextCompat
import androidx.fragment.app.FragmentActivity
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.functions.Coroutine
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import kotlinx.coroutines.Dispatchers
import kotlinx.coroutines.withContext
import java.security.KeyPairGenerator
import java.security.KeyStore
import java.security.PrivateKey
import java.security.Signature
import java.security.UnrecoverableKeyException
import java.security.spec.ECGenParameterSpec
import kotlin.coroutines.resume
import kotlin.coroutines.suspendCoroutine

private const val KEYSTORE = "AndroidKeyStore"

/** Pairs of keys on P-256 that never leave the phone, and sign only for a finger or face it knows. */
class TavrinPaymentKeyModule : Module() {
  private val keyStore by lazy { KeyStore.getInstance(KEYSTORE).apply { load(null) } }

  override fun definition() = ModuleDefinition {
    Name("PaymentBiometricKey")

    AsyncFunction("hasKeyPair") { name: String -> beginSignature(name) != null }

    // The public key in X.509 form.
    AsyncFunction("getPublicKey") { name: String ->
      if (beginSignature(name) == null) makePair(name)
      keyStore.getCertificate(name).publicKey.encoded
    }

    // The signature in DER form, or a text: what the phone said when it recognised nobody.
    AsyncFunction("sign") Coroutine { name: String, promptText: String, data: ByteArray ->
      val signature = beginSignature(name) ?: throw CodedException("There is no key that works")
      val refusal = withContext(Dispatchers.Main) { recognise(promptText, signature) }
      refusal ?: signature.run {
        update(data)
        sign()
      }
    }
  }

  /** Null without a pair that works: the phone ends it for good when its fingers or faces change. */
  private fun beginSignature(name: String): Signature? = try {
    val key = keyStore.getKey(name, null) as PrivateKey?
    key?.let { Signature.getInstance("SHA256withECDSA").apply { initSign(it) } }
  } catch (error: KeyPermanentlyInvalidatedException) {
    null
  } catch (error: UnrecoverableKeyException) {
    null // the same, in the words of newer phones
  }

  private fun makePair(name: String) {
    val spec = KeyGenParameterSpec.Builder(name, KeyProperties.PURPOSE_SIGN)
      .setAlgorithmParameterSpec(ECGenParameterSpec("secp256r1"))
      .setDigests(KeyProperties.DIGEST_SHA256)
      .setUserAuthenticationRequired(true) // for each signature anew
      .build()
    KeyPairGenerator.getInstance(KeyProperties.KEY_ALGORITHM_EC, KEYSTORE).run {
      initialize(spec)
      generateKeyPair()
    }
  }

  /** Unlocks the signature. Null when that went well, otherwise the phone's own words for why not. */
  private suspend fun recognise(promptText: String, signature: Signature): String? {
    val activity = appContext.throwingActivity as FragmentActivity
    // The prompt would neither show nor answer.
    if (activity.supportFragmentManager.isStateSaved) throw CodedException("The app is not in sight")
    val prompt = BiometricPrompt.PromptInfo.Builder()
      .setTitle(promptText)
      .setNegativeButtonText(activity.getString(android.R.string.cancel))
      .build()
    return suspendCoroutine { answer ->
      val callback = object : BiometricPrompt.AuthenticationCallback() {
        override fun onAuthenticationSucceeded(result: BiometricPrompt.AuthenticationResult) =
          answer.resume(null)

        override fun onAuthenticationError(errorCode: Int, errString: CharSequence) =
          answer.resume(errString.toString())
      }
      BiometricPrompt(activity, ContextCompat.getMainExecutor(activity), callback)
        .authenticate(prompt, BiometricPrompt.CryptoObject(signature))
    }
  }
}
