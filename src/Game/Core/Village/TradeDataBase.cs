namespace Tamberlyn.Game;

/// <summary>What a trader offers: blocks and items.</summary>
public sealed class TradeDataBase : EngineObject
{
    public BaseData[] tradeDatas = [];
}
