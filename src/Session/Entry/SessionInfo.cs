namespace Tamberlyn.Session;

/// <summary>An entry of the session list. Property values are ints, bools or strings.</summary>
public sealed record SessionInfo
{
    static readonly Dictionary<string, object> none = [];

    public string Name { get; init; } = "";

    /// <summary>True if the session accepts new players.</summary>
    public bool IsOpen { get; init; } = true;

    public bool IsLocked { get; init; }

    /// <summary>If true, the next player takes over as host when the host leaves or times out.</summary>
    public bool OutlivesHost { get; init; }

    public int PlayerCount { get; init; }
    public int MaxPlayers { get; init; } = 1;
    public IReadOnlyDictionary<string, object> Properties { get; init; } = none;

    /// <summary>Created by <see cref="StartMode.JoinOrCreate"/>: it is matched by its properties and has a generated name.</summary>
    internal bool IsMeeting { get; init; }

    internal bool HasProperties(IReadOnlyDictionary<string, object> wanted) =>
        wanted.All(pair => Properties.TryGetValue(pair.Key, out var value) && value.Equals(pair.Value));

    /// <summary>Returns an error message if the properties can't be serialized, otherwise null.</summary>
    internal string? Check()
    {
        if (Properties.Count > Protocol.MostProperties)
            return $"{Properties.Count} session properties exceed the limit of {Protocol.MostProperties}";
        foreach (var (key, value) in Properties)
            if (value is not (int or bool or string))
                return $"The session property '{key}' is a {value?.GetType().Name ?? "null"}; only int, bool and string are supported";
        var writer = new WireWriter();
        Write(writer);
        return writer.Length > Protocol.MostSessionBytes ? $"The session's properties take {writer.Length} bytes; the limit is {Protocol.MostSessionBytes}" : null;
    }

    internal void Write(WireWriter writer)
    {
        writer.Text(Name);
        writer.Byte((byte)((IsOpen ? 1 : 0) | (IsLocked ? 2 : 0) | (OutlivesHost ? 4 : 0) | (IsMeeting ? 8 : 0)));
        writer.Number(PlayerCount);
        writer.Number(MaxPlayers);
        writer.Number(Properties.Count);
        foreach (var (key, value) in Properties)
        {
            writer.Text(key);
            switch (value)
            {
                case int number:
                    writer.Byte(0);
                    writer.Write(number);
                    break;
                case bool flag:
                    writer.Byte((byte)(flag ? 2 : 1));
                    break;
                default:
                    writer.Byte(3);
                    writer.Text((string)value);
                    break;
            }
        }
    }

    internal static SessionInfo Read(ref WireReader reader)
    {
        var name = reader.Text(Protocol.MostTextBytes);
        var flags = reader.Byte();
        return new SessionInfo
        {
            Name = name,
            IsOpen = (flags & 1) != 0,
            IsLocked = (flags & 2) != 0,
            OutlivesHost = (flags & 4) != 0,
            IsMeeting = (flags & 8) != 0,
            PlayerCount = reader.Number(Protocol.MostPlayers),
            MaxPlayers = reader.Number(Protocol.MostPlayers),
            Properties = ReadProperties(ref reader),
        };
    }

    static Dictionary<string, object> ReadProperties(ref WireReader reader)
    {
        var count = reader.Number(Protocol.MostProperties);
        var properties = new Dictionary<string, object>(count);
        while (count-- > 0 && !reader.Failed)
        {
            var key = reader.Text(Protocol.MostTextBytes);
            properties[key] = reader.Byte() switch
            {
                0 => reader.Read<int>(),
                1 => false,
                2 => true,
                _ => reader.Text(Protocol.MostSessionBytes),
            };
        }
        return properties;
    }
}
