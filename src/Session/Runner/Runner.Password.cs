/*
 * Answers a password challenge as a joining peer and, on the master, judges the proofs of others.
 * The derived key is shared state: SendPasswordProof stores it, and ReceivePasswordProof checks
 * later joiners against it.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    byte[] salt = [];
    byte[] passwordKey = [];

    void ReceivePasswordChallenge(ref WireReader message)
    {
        // Deriving the key is asynchronous, and a span into the message can't outlive this call,
        // so both values are copied.
        var sessionSalt = message.ReadBytes(PasswordAuth.SaltSize).ToArray();
        var challenge = message.ReadBytes(PasswordAuth.ChallengeSize).ToArray();
        if (!message.Failed)
            SendPasswordProof(sessionSalt, challenge).Forget();
    }

    async Task SendPasswordProof(byte[] sessionSalt, byte[] challenge)
    {
        var key = await PasswordAuth.DeriveKey(options.Password, sessionSalt);
        // The connection can be closed while the key is derived; then there is nobody to answer.
        if (connection is null)
            return;
        // Keep the key: this peer needs it to verify joining players if it becomes master.
        (salt, passwordKey) = (sessionSalt, key);
        var message = connection.Outbox.BeginMessage(MessageKind.PasswordProof);
        connection.Outbox.WriteBytes(PasswordAuth.ComputeProof(key, challenge));
        connection.Outbox.EndMessage(message);
    }

    /// <summary>On the master: verifies a joining player's proof, forwarded by the server.</summary>
    void ReceivePasswordProof(ref WireReader message)
    {
        var peerId = message.Read<int>();
        var challenge = message.ReadBytes(PasswordAuth.ChallengeSize);
        var proof = message.ReadBytes(PasswordAuth.ProofSize);
        if (message.Failed)
            return;
        var reply = connection!.Outbox.BeginMessage(MessageKind.PasswordResult);
        connection.Outbox.Write(peerId);
        // The result is 1 for a valid proof and 0 otherwise, sent with the peer id that came with
        // the proof.
        connection.Outbox.WriteByte((byte)(PasswordAuth.VerifyProof(passwordKey, challenge, proof) ? 1 : 0));
        connection.Outbox.EndMessage(reply);
    }
}
