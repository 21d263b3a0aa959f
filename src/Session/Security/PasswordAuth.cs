using System.Security.Cryptography;
using System.Text;

namespace Tamberlyn.Session;

/// <summary>
/// Challenge-response authentication, in which neither the password nor the key derived from it is sent:
/// a joining player computes the HMAC of its connection's channel binding, so the proof is useless on any other connection.
/// </summary>
static class PasswordAuth
{
    public const int SaltSize = 16;
    public const int ProofSize = 32;

    /// <summary>Deliberately slow, to hinder brute-forcing the password from a proof, as a fake host could try.</summary>
    const int Iterations = 100_000;

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(SaltSize);

    public static Task<byte[]> DeriveKey(string password, byte[] salt) =>
        Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Iterations, HashAlgorithmName.SHA256, 32));

    public static byte[] ComputeProof(byte[] key, ReadOnlySpan<byte> channelBinding) => HMACSHA256.HashData(key, channelBinding);

    public static bool VerifyProof(byte[] key, ReadOnlySpan<byte> channelBinding, ReadOnlySpan<byte> proof) =>
        CryptographicOperations.FixedTimeEquals(ComputeProof(key, channelBinding), proof);
}
