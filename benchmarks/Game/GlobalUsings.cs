global using Tamberlyn.Common;
global using Tamberlyn.World;
