namespace Tamberlyn.Session;

/// <summary>One joiner's password exchange. The arithmetic takes milliseconds, so it runs on a worker that the server loop polls.</summary>
sealed class PasswordCheck
{
    readonly PasswordAuth.Server exchange = new();
    readonly ClientConnection client;
    readonly Room room;
    readonly TaskFactory worker;
    readonly byte[] salt;

    /// <summary>Null once it has been sent.</summary>
    Task<byte[]>? challenge;
    Task<bool>? verification;

    /// <remarks>Work is skipped for a client that has left or waits for another session by now, so that neither reconnecting nor new sessions can pile it up.</remarks>
    public PasswordCheck(ClientConnection client, Room room, JoinRequest createRequest, TaskFactory worker)
    {
        this.client = client;
        this.room = room;
        this.worker = worker;
        salt = createRequest.Salt;
        challenge = worker.StartNew(() => IsOver ? [] : exchange.CreateChallenge(createRequest.Verifier));
    }

    bool IsOver => client.IsDisconnected || client.PendingRoom != room;

    /// <summary>Null until the proof has been verified.</summary>
    public bool? IsCorrect => verification is { IsCompleted: true } ? verification is { IsCompletedSuccessfully: true, Result: true } : null;

    public void SendChallengeWhenReady()
    {
        if (challenge is not { IsCompletedSuccessfully: true })
            return;
        var message = client.Outbox.BeginMessage(MessageKind.PasswordChallenge);
        client.Outbox.WriteBytes(salt);
        client.Outbox.WriteBytes(challenge.Result);
        client.Outbox.EndMessage(message);
        challenge = null;
    }

    /// <summary>Returns false if the proof is not the first answer to the challenge.</summary>
    public bool TryVerify(byte[] proof)
    {
        if (challenge is not null || verification is not null)
            return false;
        verification = worker.StartNew(() => !IsOver && exchange.VerifyProof(proof, client.Channel.ChannelBinding));
        return true;
    }
}
