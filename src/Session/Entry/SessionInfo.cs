namespace Tamberlyn.Session;

/// <summary>An entry of the session list. Property values are ints, bools or strings.</summary>
public sealed record SessionInfo
{
    static readonly Dictionary<string, object> NoProperties = [];

    public string Name { get; init; } = "";

    /// <summary>True if the session accepts new players.</summary>
    public bool IsOpen { get; init; } = true;

    public bool HasPassword { get; init; }

    /// <summary>If true, the next player takes over as host when the host leaves or times out.</summary>
    public bool AllowsHostMigration { get; init; }

    /// <summary>If true, the session ends when its master leaves.</summary>
    public bool EndsWithMaster { get; init; }

    public int PlayerCount { get; init; }
    public int MaxPlayers { get; init; } = 1;
    public IReadOnlyDictionary<string, object> Properties { get; init; } = NoProperties;

    /// <summary>The address under which a server listed the session, for <see cref="StartOptions.Server"/>. Null on the local network. Not sent.</summary>
    public string? Server { get; init; }

    /// <summary>The key of the server that listed the session. Not sent.</summary>
    public string ServerId { get; init; } = "";

    /// <summary>
    /// Created by <see cref="StartMode.JoinOrCreate"/>, under a generated name, and still with its first master. Nobody new comes into what a master
    /// has left behind.
    /// </summary>
    internal bool IsMatchmade { get; init; }

    internal bool HasProperties(IReadOnlyDictionary<string, object> required) =>
        required.All(pair => Properties.TryGetValue(pair.Key, out var value) && value.Equals(pair.Value));

    /// <summary>Returns an error message if the name or the properties exceed the protocol's limits, otherwise null.</summary>
    internal string? Validate()
    {
        if (Name.Length > Protocol.MaxNameLength)
            return $"The session's name is longer than {Protocol.MaxNameLength} characters";
        if (Properties.Keys.Any(static key => key.Length > Protocol.MaxNameLength))
            return $"A session property's key is longer than {Protocol.MaxNameLength} characters";
        if (Properties.Count > Protocol.MaxProperties)
            return $"{Properties.Count} session properties exceed the limit of {Protocol.MaxProperties}";
        foreach (var (key, value) in Properties)
            if (value is not (int or bool or string))
                return $"The session property '{key}' is a {value?.GetType().Name ?? "null"}; only int, bool and string are supported";
        var size = GetWireSize();
        return size > Protocol.MaxSessionBytes ? $"The session's properties take {size} bytes; the limit is {Protocol.MaxSessionBytes}" : null;
    }

    internal int GetWireSize()
    {
        var writer = new WireWriter();
        Write(writer);
        return writer.Length;
    }

    internal void Write(WireWriter writer)
    {
        writer.WriteCompactString(Name);
        writer.WriteByte((byte)((IsOpen ? 1 : 0) | (HasPassword ? 2 : 0) | (AllowsHostMigration ? 4 : 0) | (IsMatchmade ? 8 : 0) | (EndsWithMaster ? 128 : 0)));
        writer.WriteVarInt(PlayerCount);
        writer.WriteVarInt(MaxPlayers);
        writer.WriteVarInt(Properties.Count);
        foreach (var (key, value) in Properties)
        {
            writer.WriteCompactString(key);
            switch (value)
            {
                case int number:
                    writer.WriteByte(0);
                    writer.Write(number);
                    break;
                case bool flag:
                    writer.WriteByte((byte)(flag ? 2 : 1));
                    break;
                default:
                    writer.WriteByte(3);
                    writer.WriteCompactString((string)value);
                    break;
            }
        }
    }

    internal static SessionInfo Read(ref WireReader reader)
    {
        var name = reader.ReadCompactString(Protocol.MaxStringBytes);
        var flags = reader.ReadByte();
        return new SessionInfo
        {
            Name = name,
            IsOpen = (flags & 1) != 0,
            HasPassword = (flags & 2) != 0,
            AllowsHostMigration = (flags & 4) != 0,
            IsMatchmade = (flags & 8) != 0,
            EndsWithMaster = (flags & 128) != 0,
            PlayerCount = reader.ReadVarInt(Protocol.MaxPlayers),
            MaxPlayers = reader.ReadVarInt(Protocol.MaxPlayers),
            Properties = ReadProperties(ref reader),
        };
    }

    static Dictionary<string, object> ReadProperties(ref WireReader reader)
    {
        var count = reader.ReadVarInt(Protocol.MaxProperties);
        var properties = new Dictionary<string, object>(count);
        while (count-- > 0 && !reader.Failed)
        {
            var key = reader.ReadCompactString(Protocol.MaxStringBytes);
            properties[key] = reader.ReadByte() switch
            {
                0 => reader.Read<int>(),
                1 => false,
                2 => true,
                _ => reader.ReadCompactString(Protocol.MaxSessionBytes),
            };
        }
        return properties;
    }
}
