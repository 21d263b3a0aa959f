using Org.BouncyCastle.Asn1.EdEC;
using Org.BouncyCastle.Crypto.Parameters;
using Org.BouncyCastle.Security;
using Org.BouncyCastle.Tls;
using Org.BouncyCastle.Tls.Crypto;
using Org.BouncyCastle.Tls.Crypto.Impl.BC;

namespace Tamberlyn.Session;

/// <summary>What a completed handshake established.</summary>
/// <param name="PeerId">The id of the key that the other side has proven to own.</param>
/// <param name="ChannelBinding">A secret that both ends share and that is different on every connection.</param>
sealed record SecureChannel(string PeerId, DatagramCipher Cipher, byte[] ChannelBinding);

/// <summary>
/// One side of a mutually authenticated TLS 1.3 handshake (X25519, Ed25519). Each of its three flights fits in one datagram.
/// TLS carries no data afterwards: keys exported from it (RFC 8446, section 7.5) seal the datagrams.
/// </summary>
sealed class TlsHandshake
{
    const int ChannelBindingSize = 32;
    const string ExporterLabel = "EXPORTER-Tamberlyn-session";

    static readonly SignatureAndHashAlgorithm Signature = SignatureAndHashAlgorithm.ed25519;

    readonly BcTlsCrypto crypto = new();
    readonly Identity identity;
    readonly TlsProtocol protocol;
    string? peerId;

    public TlsHandshake(Identity identity, bool isServer)
    {
        this.identity = identity;
        if (isServer)
        {
            var server = new TlsServerProtocol();
            server.Accept(new Server(this));
            protocol = server;
        }
        else
        {
            var client = new TlsClientProtocol();
            client.Connect(new Client(this));
            protocol = client;
        }
    }

    /// <summary>Null until the handshake has completed.</summary>
    public SecureChannel? Channel { get; private set; }

    /// <summary>Processes the peer's flight (empty to start a client) and returns the next one to send, or null if the peer's is invalid.</summary>
    public byte[]? Advance(byte[] received)
    {
        try
        {
            if (received.Length > 0)
                protocol.OfferInput(received);
            var flight = new byte[protocol.GetAvailableOutputBytes()];
            protocol.ReadOutput(flight, 0, flight.Length);
            return flight;
        }
        catch (Exception)
        {
            // Malformed input surfaces as several exception types. It isn't logged, since anyone can send it.
            return null;
        }
    }

    BcDefaultTlsCredentialedSigner CreateSigner(TlsContext context, byte[] requestContext)
    {
        var chain = new Certificate(requestContext, [new CertificateEntry(crypto.CreateCertificate(identity.Certificate), null)]);
        return new BcDefaultTlsCredentialedSigner(new TlsCryptoParameters(context), crypto, identity.PrivateKey, chain, Signature);
    }

    /// <summary>Any Ed25519 key is accepted here. TLS goes on to verify that the peer owns it, and the caller decides whether to trust the id.</summary>
    void ReadPeerCertificate(Certificate chain)
    {
        if (chain.Length != 1)
            throw new TlsFatalAlert(AlertDescription.certificate_required);
        var keyInfo = BcTlsCertificate.Convert(crypto, chain.GetCertificateAt(0)).X509CertificateStructure.SubjectPublicKeyInfo;
        // Some keys of other kinds would keep the library busy for ever.
        if (!EdECObjectIdentifiers.id_Ed25519.Equals(keyInfo.Algorithm.Algorithm))
            throw new TlsFatalAlert(AlertDescription.unsupported_certificate);
        peerId = Identity.ComputeId((Ed25519PublicKeyParameters)PublicKeyFactory.CreateKey(keyInfo));
    }

    void ExportKeys(TlsContext context)
    {
        const int KeySize = DatagramCipher.KeySize;
        var material = context.ExportKeyingMaterial(ExporterLabel, null, 2 * KeySize + ChannelBindingSize);
        var (clientKey, serverKey) = (material[..KeySize], material[KeySize..(2 * KeySize)]);
        var cipher = context.IsServer ? new DatagramCipher(serverKey, clientKey) : new DatagramCipher(clientKey, serverKey);
        Channel = new SecureChannel(peerId ?? throw new TlsFatalAlert(AlertDescription.certificate_required), cipher, material[(2 * KeySize)..]);
    }

    sealed class Client(TlsHandshake owner) : DefaultTlsClient(owner.crypto), TlsAuthentication
    {
        public override TlsAuthentication GetAuthentication() => this;

        public void NotifyServerCertificate(TlsServerCertificate certificate) => owner.ReadPeerCertificate(certificate.Certificate);

        public TlsCredentials GetClientCredentials(CertificateRequest request) => owner.CreateSigner(m_context, request.GetCertificateRequestContext());

        public override void NotifyHandshakeComplete() => owner.ExportKeys(m_context);

        protected override ProtocolVersion[] GetSupportedVersions() => ProtocolVersion.TLSv13.Only();

        protected override int[] GetSupportedCipherSuites() => [CipherSuite.TLS_AES_128_GCM_SHA256];

        protected override IList<int> GetSupportedGroups(IList<int> roles) => [NamedGroup.x25519];

        protected override IList<SignatureAndHashAlgorithm> GetSupportedSignatureAlgorithms() => [Signature];
    }

    sealed class Server(TlsHandshake owner) : DefaultTlsServer(owner.crypto)
    {
        public override TlsCredentials GetCredentials() => owner.CreateSigner(m_context, []);

        public override CertificateRequest GetCertificateRequest() => new([], [Signature], null, null);

        public override void NotifyClientCertificate(Certificate certificate) => owner.ReadPeerCertificate(certificate);

        public override void NotifyHandshakeComplete() => owner.ExportKeys(m_context);

        /// <summary>Only the cheap group, so that a client can't choose an expensive key exchange.</summary>
        public override int[] GetSupportedGroups() => [NamedGroup.x25519];

        protected override ProtocolVersion[] GetSupportedVersions() => ProtocolVersion.TLSv13.Only();

        protected override int[] GetSupportedCipherSuites() => [CipherSuite.TLS_AES_128_GCM_SHA256];
    }
}
