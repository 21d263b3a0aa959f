namespace Tamberlyn.Session;

/// <summary>
/// A partial property of a <see cref="NetworkBehaviour"/> whose value every peer shares. The state authority writes it.
/// A method <c>void On{Name}Changed(T previous, T current)</c> in the class is called on every peer, once per drawn frame, when it changed.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NetworkedAttribute : Attribute
{
    /// <summary>How many characters a text keeps; the rest is cut off. At most 338, since a field has room for 1016 bytes of UTF-8.</summary>
    public int Capacity { get; set; } = 32;

    /// <summary>The master may write the field too, whoever has the authority.</summary>
    public bool MasterWrites { get; set; }
}
