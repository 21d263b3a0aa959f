namespace Tamberlyn.Game;

/// <summary>The goods of one trade. Definitions refer to it by name, through <see cref="NamedContent{T}"/>.</summary>
public sealed partial class TradeDataBase : EngineObject
{
    public BaseData[] tradeDatas = [];
}
