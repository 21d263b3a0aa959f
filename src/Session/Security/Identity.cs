using System.Security.Cryptography;
using Org.BouncyCastle.Asn1.X509;
using Org.BouncyCastle.Crypto.Operators;
using Org.BouncyCastle.Crypto.Parameters;
using Org.BouncyCastle.Math;
using Org.BouncyCastle.X509;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>The Ed25519 key pair of a player or a server. Its <see cref="Id"/> is public, and is proven in every handshake.</summary>
public sealed class Identity
{
    internal const int IdSize = 16;
    const int KeySize = 32;

    readonly Lazy<byte[]> certificate;

    Identity(byte[] privateKey)
    {
        PrivateKey = new Ed25519PrivateKeyParameters(privateKey);
        Id = ComputeId(PrivateKey.GeneratePublicKey());
        certificate = new Lazy<byte[]>(CreateCertificate);
    }

    /// <summary>32 lowercase hex digits of the public key's SHA-256 hash.</summary>
    public string Id { get; }

    internal Ed25519PrivateKeyParameters PrivateKey { get; }

    /// <summary>A self-signed certificate. It only carries the public key: peers ignore its name and dates.</summary>
    internal byte[] Certificate => certificate.Value;

    /// <summary>Creates an identity that is not stored anywhere.</summary>
    public static Identity Generate() => new(RandomNumberGenerator.GetBytes(KeySize));

    /// <summary>
    /// Loads a key file, or creates one with a backup, which only the current user can read. Each of the two replaces the other if that is damaged
    /// or missing; without either, a new identity is created. Throws if the key file can't be accessed.
    /// </summary>
    public static Identity LoadOrCreate(string path)
    {
        var backupPath = SafeFile.GetBackupPath(path);
        if (TryReadKey(path) is { } saved)
        {
            RestoreBackup(backupPath, saved);
            return new Identity(saved);
        }
        var key = TryReadKey(backupPath);
        if (File.Exists(path))
        {
            var damagedPath = SafeFile.Quarantine(path);
            if (key is null)
                Log.Error($"The key file is damaged and was moved to {damagedPath}; a new identity replaces it");
            else
                Log.Warning($"The key file was damaged and is restored from its backup; the damaged file is {damagedPath}");
        }
        key ??= RandomNumberGenerator.GetBytes(KeySize);
        WriteKeyFile(path, key);
        WriteKeyFile(backupPath, key);
        return new Identity(key);
    }

    /// <summary>A mark that nobody else can make, by which the player's own files are recognized.</summary>
    public byte[] Seal(byte[] data) => HMACSHA256.HashData(PrivateKey.GetEncoded(), data);

    internal static string ComputeId(Ed25519PublicKeyParameters key) => Convert.ToHexStringLower(SHA256.HashData(key.GetEncoded()), 0, IdSize);

    /// <summary>A file of zeros is what a power cut can leave of one that was being written.</summary>
    static byte[]? TryReadKey(string path) => File.Exists(path) && File.ReadAllBytes(path) is { Length: KeySize } key && key.AsSpan().ContainsAnyExcept((byte)0) ? key : null;

    static void RestoreBackup(string path, byte[] key)
    {
        try
        {
            if (TryReadKey(path) is null)
                WriteKeyFile(path, key);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The backup of the key file can't be written: {error.Message}");
        }
    }

    /// <summary>Does not use <see cref="SafeFile"/>, whose temporary file and backup would be readable by other users.</summary>
    static void WriteKeyFile(string path, byte[] key)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var tempPath = $"{path}.{Guid.NewGuid():N}";
        try
        {
            using (var file = new FileStream(tempPath, options))
            {
                file.Write(key);
                file.Flush(flushToDisk: true);
            }
            File.Move(tempPath, path, overwrite: true);
        }
        finally
        {
            File.Delete(tempPath);
        }
    }

    byte[] CreateCertificate()
    {
        var name = new X509Name("CN=Tamberlyn");
        var generator = new X509V3CertificateGenerator();
        generator.SetSerialNumber(BigInteger.One);
        generator.SetIssuerDN(name);
        generator.SetSubjectDN(name);
        generator.SetNotBefore(DateTime.UnixEpoch);
        generator.SetNotAfter(DateTime.UnixEpoch.AddYears(1000));
        generator.SetPublicKey(PrivateKey.GeneratePublicKey());
        return generator.Generate(new Asn1SignatureFactory("Ed25519", PrivateKey)).GetEncoded();
    }
}
