using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Session;

/// <summary>Identities, names and ports cost nothing, so limits count addresses.</summary>
static class AddressGroup
{
    /// <summary>With IPv6, every machine has at least a /64 of addresses to choose from.</summary>
    const int MachineBytes = 8;

    /// <summary>Whether it can only be on this machine or its local network.</summary>
    public static bool IsLocal(IPAddress address) => address.GetAddressBytes() is [10 or 127, ..] or [192, 168, ..] or [172, >= 16 and <= 31, ..] or [169, 254, ..];

    /// <summary>The same address for all that one machine can use.</summary>
    public static IPAddress Of(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6)
            return address.MapToIPv4();
        if (address.AddressFamily is not AddressFamily.InterNetworkV6)
            return address;
        var bytes = address.GetAddressBytes();
        bytes.AsSpan(MachineBytes).Clear();
        return new IPAddress(bytes);
    }
}
