using System.Security.Cryptography;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// How a host recognises those who know its session's password although neither the password nor its key is ever sent:
/// newcomers sign a number that is used once, and the host compares with its own signature.
/// </summary>
static class Password
{
    public const int SaltSize = 16;
    public const int ChallengeSize = 16;
    public const int ProofSize = 32;

    /// <summary>Slow on purpose, so that a proof somebody recorded is of little use for guessing.</summary>
    const int Rounds = 100_000;

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(SaltSize);

    public static Task<byte[]> Key(string password, byte[] salt) =>
        Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Rounds, HashAlgorithmName.SHA256, 32));

    public static byte[] Prove(byte[] key, ReadOnlySpan<byte> challenge) => HMACSHA256.HashData(key, challenge);

    public static bool IsProof(byte[] key, ReadOnlySpan<byte> challenge, ReadOnlySpan<byte> proof) =>
        CryptographicOperations.FixedTimeEquals(Prove(key, challenge), proof);
}
