using System.Security.Cryptography;
using System.Text;
using Org.BouncyCastle.Crypto;
using Org.BouncyCastle.Crypto.Agreement.Srp;
using Org.BouncyCastle.Crypto.Digests;
using Org.BouncyCastle.Crypto.Parameters;
using Org.BouncyCastle.Math;
using Org.BouncyCastle.Security;
using Org.BouncyCastle.Utilities;

namespace Tamberlyn.Session;

/// <summary>
/// Session passwords, proven with SRP-6a (RFC 5054). The server holds a verifier from the host. A server without it, such as a fake host,
/// can test only one guess per join attempt. The joiner confirms the SRP secret with an HMAC of its connection's channel binding,
/// so a proof is useless on any other connection.
/// </summary>
static class PasswordAuth
{
    public const int SaltSize = 16;

    /// <summary>The size of a verifier and of either side's public value.</summary>
    public const int NumberSize = 256;

    /// <summary>The joiner's public value, followed by the HMAC.</summary>
    public const int ProofSize = NumberSize + HMACSHA256.HashSizeInBytes;

    /// <summary>Deliberately slow, to hinder brute-forcing the password from its verifier, as a dedicated server's owner could try.</summary>
    const int Iterations = 100_000;

    /// <summary>The size that the RFC asks for. The library's default is eight times as slow.</summary>
    const int PrivateValueBits = 256;

    static Srp6GroupParameters Group => Srp6StandardGroups.rfc5054_2048;

    public static byte[] NewSalt() => RandomNumberGenerator.GetBytes(SaltSize);

    public static Task<byte[]> DeriveKey(string password, byte[] salt) =>
        Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(password), salt, Iterations, HashAlgorithmName.SHA256, 32));

    public static byte[] ComputeVerifier(byte[] key, byte[] salt)
    {
        var generator = new Srp6VerifierGenerator();
        generator.Init(Group, new Sha256Digest());
        return ToBytes(generator.GenerateVerifier(salt, [], key));
    }

    /// <summary>Returns null if the server's public value is invalid.</summary>
    public static byte[]? ComputeProof(byte[] key, byte[] salt, byte[] challenge, byte[] channelBinding)
    {
        var client = new Client();
        client.Init(Group, new Sha256Digest(), new SecureRandom());
        var publicValue = client.GenerateClientCredentials(salt, [], key);
        return Confirm(client.CalculateSecret, challenge, channelBinding) is { } confirmation ? [.. ToBytes(publicValue), .. confirmation] : null;
    }

    /// <summary>Returns null if the other side's public value is a multiple of the modulus, which would fix the secret without the password.</summary>
    static byte[]? Confirm(Func<BigInteger, BigInteger> calculateSecret, byte[] peerValue, byte[] channelBinding)
    {
        try
        {
            return HMACSHA256.HashData(ToBytes(calculateSecret(new BigInteger(1, peerValue))), channelBinding);
        }
        catch (CryptoException)
        {
            return null;
        }
    }

    static byte[] ToBytes(BigInteger number) => BigIntegers.AsUnsignedByteArray(NumberSize, number);

    /// <summary>The server's side of one exchange.</summary>
    public sealed class Server : Srp6Server
    {
        public byte[] CreateChallenge(byte[] verifier)
        {
            Init(Group, new BigInteger(1, verifier), new Sha256Digest(), new SecureRandom());
            return ToBytes(GenerateServerCredentials());
        }

        public bool VerifyProof(byte[] proof, byte[] channelBinding) =>
            Confirm(CalculateSecret, proof[..NumberSize], channelBinding) is { } expected && CryptographicOperations.FixedTimeEquals(expected, proof.AsSpan(NumberSize));

        protected override BigInteger SelectPrivateValue() => new(PrivateValueBits, random);
    }

    sealed class Client : Srp6Client
    {
        protected override BigInteger SelectPrivateValue() => new(PrivateValueBits, random);
    }
}
