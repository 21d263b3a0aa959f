using System.Security.Cryptography;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// Challenge-response authentication, in which neither the password nor the key derived from it is sent:
/// a joining player computes the HMAC of a nonce, and the master compares it with its own.
/// </summary>
static class PasswordAuth
{
    public const int SaltSize = 16;
    public const int ChallengeSize = 16;
    public const int ProofSize = 32;

    /// <summary>Deliberately slow, to hinder brute-forcing the password from a recorded proof.</summary>
    const int Iterations = 100_000;

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(SaltSize);

    public static Task<byte[]> DeriveKey(string password, byte[] salt) =>
        Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Iterations, HashAlgorithmName.SHA256, 32));

    public static byte[] ComputeProof(byte[] key, ReadOnlySpan<byte> challenge) => HMACSHA256.HashData(key, challenge);

    public static bool VerifyProof(byte[] key, ReadOnlySpan<byte> challenge, ReadOnlySpan<byte> proof) =>
        CryptographicOperations.FixedTimeEquals(ComputeProof(key, challenge), proof);
}
