namespace Tamberlyn.Session;

/// <summary>
/// Replicates a partial property of a <see cref="NetworkBehaviour"/> to all peers. The state authority writes it.
/// If the class has a method <c>void On{Name}Changed(T previous, T current)</c>, every peer calls it after a change, at most once per frame.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NetworkedAttribute : Attribute
{
    /// <summary>Max length of a string; longer ones are truncated. More than 338 is a build error, since a field holds 1016 bytes of UTF-8.</summary>
    public int Capacity { get; set; } = 32;

    /// <summary>If true, only the master writes the property, whoever has state authority.</summary>
    public bool MasterOnly { get; set; }
}
