/*
 * Holds one rule per block kind and tests block headers against it. Set fills the table;
 * WriteMessage sends it whole and Read rebuilds it, so the two must keep the same field order.
 */
namespace Tamberlyn.Session;

/// <summary>The kinds of reliable data that a game accepts. Senders and receivers check their own copy; the server checks the master's.</summary>
sealed class BlockPolicy
{
    public const int MaxKinds = 64;

    readonly Dictionary<int, BlockRule> rules = [];

    public int Count => rules.Count;

    public void Set(int kind, BlockRule rule) => rules[kind] = rule;

    public BlockRule? Find(int kind) => rules.GetValueOrDefault(kind);

    /// <summary>
    /// A kind without a rule is refused. A guest needs From.Anyone and must also keep to the guest
    /// limit: under a 10 MiB rule, 5 MiB passes from the master only.
    /// </summary>
    public bool Allows(in BlockHeader header, bool isFromMaster, bool isToMaster) =>
        Find(header.Key.D) is { } rule && header.To == rule.To && header.Length <= rule.MaxBytes
        && (isFromMaster || rule.From is From.Anyone && header.Length <= Protocol.MaxGuestBlockBytes)
        && (isToMaster || rule.To is not To.Master);

    public void WriteMessage(WireWriter outbox)
    {
        var message = outbox.BeginMessage(MessageKind.BlockPolicy);
        outbox.WriteVarInt(rules.Count);
        foreach (var (kind, rule) in rules)
        {
            outbox.Write(kind);
            outbox.WriteByte((byte)rule.To);
            outbox.WriteByte((byte)rule.From);
            outbox.WriteVarInt(rule.MaxBytes);
        }
        outbox.EndMessage(message);
    }

    public static BlockPolicy Read(ref WireReader message)
    {
        var policy = new BlockPolicy();
        // Arguments are evaluated from left to right, as WriteMessage wrote them. A repeated kind
        // replaces the earlier rule.
        for (var left = message.ReadVarInt(MaxKinds); left > 0; left--)
            policy.Set(message.Read<int>(), new BlockRule((To)message.ReadByte(), (From)message.ReadByte(), message.ReadVarInt(Protocol.MaxBlockBytes)));
        return policy;
    }
}

sealed record BlockRule(To To, From From, int MaxBytes);
