using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    byte[] salt = [];
    byte[] passwordKey = [];

    void ReceiveChallenge(ref WireReader message)
    {
        var theirSalt = message.Take(Password.SaltSize).ToArray();
        var challenge = message.Take(Password.ChallengeSize).ToArray();
        if (!message.Failed)
            Prove(theirSalt, challenge).Forget();
    }

    async Task Prove(byte[] theirSalt, byte[] challenge)
    {
        var key = await Password.Key(options.Password, theirSalt);
        if (link is null)
            return;
        // Keep the key: this peer needs it to verify joining players if it becomes master.
        (salt, passwordKey) = (theirSalt, key);
        var message = link.Outbox.Begin(MessageKind.Answer);
        link.Outbox.Bytes(Password.Prove(key, challenge));
        link.Outbox.End(message);
    }

    /// <summary>On the master: verifies a joining player's proof, forwarded by the server.</summary>
    void ReceiveAnswer(ref WireReader message)
    {
        var newcomer = message.Read<int>();
        var challenge = message.Take(Password.ChallengeSize);
        var proof = message.Take(Password.ProofSize);
        if (message.Failed)
            return;
        var verdict = link!.Outbox.Begin(MessageKind.Verdict);
        link.Outbox.Write(newcomer);
        link.Outbox.Byte((byte)(Password.IsProof(passwordKey, challenge, proof) ? 1 : 0));
        link.Outbox.End(verdict);
    }
}
