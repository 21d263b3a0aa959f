using System.Security.Cryptography;

namespace Tamberlyn.Session;

/// <summary>
/// Proves that a player was in the session when its server is replaced by another. The player alone has the ticket;
/// the others have its seal, by which each of them can recognise it.
/// </summary>
static class Ticket
{
    public const int Size = 16;

    public static byte[] New() => RandomNumberGenerator.GetBytes(Size);

    public static byte[] Seal(ReadOnlySpan<byte> ticket) => SHA256.HashData(ticket)[..Size];
}
