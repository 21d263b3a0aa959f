using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>
/// A secret that authenticates a player who rejoins after a host migration. Among the players, only its owner has the token;
/// the others have its hash, so whichever of them becomes host can verify it.
/// </summary>
static class RejoinToken
{
    public const int Size = 16;

    public static byte[] Generate() => RandomNumberGenerator.GetBytes(Size);

    public static byte[] Hash(ReadOnlySpan<byte> token) => SHA256.HashData(token)[..Size];
}
