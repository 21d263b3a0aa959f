using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Tamberlyn.Engine;

/// <summary>Rejects nodes that are nested too deeply or that contain themselves. Reading them would overflow the stack, which ends the process.</summary>
sealed class YamlNestingCheck(IParser parser) : IParser
{
    const int MaxDepth = 100;

    /// <summary>The anchors of the lists and maps around the current position; empty for one without an anchor.</summary>
    readonly Stack<AnchorName> open = [];

    public ParsingEvent? Current => parser.Current;

    public bool MoveNext()
    {
        if (!parser.MoveNext())
            return false;
        switch (parser.Current)
        {
            case SequenceStart or MappingStart:
                open.Push(((NodeEvent)parser.Current).Anchor);
                if (open.Count > MaxDepth)
                    throw new YamlException(parser.Current.Start, parser.Current.End, $"lists and maps are nested more than {MaxDepth} levels deep");
                break;
            case SequenceEnd or MappingEnd:
                open.Pop();
                break;
            case AnchorAlias alias when open.Contains(alias.Value):
                throw new YamlException(alias.Start, alias.End, $"'*{alias.Value}' stands inside of the node that it refers to");
        }
        return true;
    }
}
